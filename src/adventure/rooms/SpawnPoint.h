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

/// A place where characters arrive in a room. Can start a dialogue, and then open a menu or load something.
class SpawnPoint : public Component, public ISpawnPoint {
public:
    const std::string& Identifier() const override { return identifier; }
    glm::vec2 Position() const override;
    bool NoContinuePoint() const override { return noContinuePoint; }
    RoutineHandle OnSpawned(SpawnArgumentPtr) override;

    std::string identifier;
    FaceDirection faceDirection = FaceDirection::None;  // None: unchanged
    std::vector<DialogueReference> firstDialogues;      // played before the usual dialogue, each once per
                                                        // saved game
    bool dialogueTop = false;                           // shows the dialogue window at the top
    bool isDay = false;                                 // switches the house to day

protected:
    // The three stages of an arrival, during which input must be locked.
    void BeforeSpawn();
    Routine DialogCoroutine();
    void AfterSpawn();

    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void ReleaseCamera() const;
    Routine Spawn();
    void SwitchThings() const;
    void OpenNextPlace();

    std::vector<Ref<Object>> deactivate;
    std::vector<Ref<Object>> activate;
    std::vector<Ref<Component>> disable;
    std::vector<Ref<Component>> enable;
    Ref<BattleLevel> lockLevelSelectionTo;  // while this room is loaded
    bool noContinuePoint = false;
    Ref<AdventureCameraMarker> cameraMarker;  // where the camera looks during the arrival
    DialogueReference dialogue;
    std::string initDialogueMarkerId;  // started together with the dialogue
    Ref<AdventureInteraction> interaction;
    GameLoadReference loadAfterDialogue;
    GameLoadReference creditsReturnTo;  // if `loadAfterDialogue` is the credits
    MenuId openMenu = MenuId::None;     // if nothing is loaded

    BOOST_DESCRIBE_CLASS(SpawnPoint, (Component),
                         (identifier, faceDirection, firstDialogues, dialogueTop, isDay), (),
                         (deactivate, activate, disable, enable, lockLevelSelectionTo, noContinuePoint,
                          cameraMarker, dialogue, initDialogueMarkerId, interaction, loadAfterDialogue,
                          creditsReturnTo, openMenu))
};

}  // namespace quib
