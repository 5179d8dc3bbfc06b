#pragma once

#include <vector>

#include "adventure/rooms/ISpawnPoint.h"
#include "adventure/walking/FaceDirection.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"
#include "game/catalog/GameLoadReference.h"
#include "ui/menus/MenuId.h"

namespace quib {

class AdventureCameraMarker;

/// The usual place to appear at. Somebody may speak then, and something may follow.
class SpawnPoint : public Component, public ISpawnPoint {
public:
    const std::string& Identifier() const override { return identifier; }
    glm::vec2 Position() const override;
    bool NoContinuePoint() const override { return noContinuePoint; }
    RoutineHandle OnSpawned(SpawnArgumentPtr) override;

    std::string identifier;
    FaceDirection faceDirection = FaceDirection::None;  // none: as before

private:
    Routine Spawn();
    void SwitchThings() const;
    void GoOn();

    std::vector<Ref<Object>> deactivate;
    std::vector<Ref<Object>> activate;
    std::vector<Ref<Component>> disable;
    std::vector<Ref<Component>> enable;
    bool noContinuePoint = false;
    Ref<AdventureCameraMarker> cameraMarker;  // where the camera looks meanwhile
    DialogueReference dialogue;
    bool dialogueTop = false;          // its window is at the top
    std::string initDialogueMarkerId;  // begins together with the dialogue
    GameLoadReference loadAfterDialogue;
    MenuId openMenu = MenuId::None;  // if nothing is loaded

    BOOST_DESCRIBE_CLASS(SpawnPoint, (Component), (identifier, faceDirection), (),
                         (deactivate, activate, disable, enable, noContinuePoint, cameraMarker, dialogue,
                          dialogueTop, initDialogueMarkerId, loadAfterDialogue, openMenu))
};

}  // namespace quib
