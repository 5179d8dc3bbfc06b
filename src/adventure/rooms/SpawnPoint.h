#pragma once

#include <vector>

#include "adventure/house/FaceDirection.h"
#include "adventure/rooms/ISpawnPoint.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"
#include "game/catalog/GameLoadReference.h"
#include "ui/menus/MenuId.h"

namespace quib {

class AdventureCameraMarker;
class AdventureInteraction;

/// The usual place to appear at. Somebody may speak then, and something may follow.
class SpawnPoint : public Component, public ISpawnPoint {
public:
    const std::string& Identifier() const override { return identifier; }
    glm::vec2 Position() const override;
    bool NoContinuePoint() const override { return noContinuePoint; }
    RoutineHandle OnSpawned(SpawnArgumentPtr) override;

    std::string identifier;
    FaceDirection faceDirection = FaceDirection::None;  // none: as before
    std::vector<DialogueReference> firstDialogues;      // before the usual one, each only once in a game
    bool isDay = false;                                 // the night in the house is over

protected:
    /// Something will be said for the first time.
    bool HasNews() const;

    // The three parts of it, while the player can do nothing.
    void BeforeSpawn();
    Routine DialogCoroutine();
    void AfterSpawn();

    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void ReleaseCamera() const;
    Routine Spawn();
    void SwitchThings() const;
    void GoOn();

    std::vector<Ref<Object>> deactivate;
    std::vector<Ref<Object>> activate;
    std::vector<Ref<Component>> disable;
    std::vector<Ref<Component>> enable;
    Ref<BattleLevel> lockLevelSelectionTo;  // while this room is there
    bool noContinuePoint = false;
    Ref<AdventureCameraMarker> cameraMarker;  // where the camera looks meanwhile
    DialogueReference dialogue;
    bool dialogueTop = false;          // its window is at the top
    std::string initDialogueMarkerId;  // begins together with the dialogue
    Ref<AdventureInteraction> interaction;
    GameLoadReference loadAfterDialogue;
    GameLoadReference creditsReturnTo;  // if those are loaded
    MenuId openMenu = MenuId::None;     // if nothing is loaded

    BOOST_DESCRIBE_CLASS(SpawnPoint, (Component), (identifier, faceDirection, firstDialogues, isDay), (),
                         (deactivate, activate, disable, enable, lockLevelSelectionTo, noContinuePoint,
                          cameraMarker, dialogue, dialogueTop, initDialogueMarkerId, interaction,
                          loadAfterDialogue, creditsReturnTo, openMenu))
};

}  // namespace quib
