#include "adventure/rooms/SpawnPoint.h"

#include "adventure/Adventurer.h"
#include "adventure/camera/AdventureCameraMarker.h"
#include "adventure/camera/AdventureCameraMovement.h"
#include "adventure/input/InputLock.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/DialoguePlayer.h"
#include "game/flow/GameManager.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(SpawnPoint)

glm::vec2 SpawnPoint::Position() const {
    return Owner().transform.WorldPosition();
}

RoutineHandle SpawnPoint::OnSpawned(SpawnArgumentPtr) {
    return Start(Spawn());
}

Routine SpawnPoint::Spawn() {
    const InputLock lock;
    AdventureCameraMovement* camera = AdventureCameraMovement::Current();
    if (cameraMarker && camera) camera->SetCustomTarget(cameraMarker.Get());
    SwitchThings();
    const Adventurer* adventurer = Adventurer::Main();
    AdventureCharacter* character = adventurer ? adventurer->CurrentCharacter() : nullptr;
    if (character && faceDirection != FaceDirection::None)
        character->SetFaceAngle(FaceDirectionToAngle(faceDirection));

    IDialogueMarker* marker =
        initDialogueMarkerId.empty() ? nullptr : AdventureDialogueMarker::GetMarker(initDialogueMarkerId);
    if (marker) Start(marker->MarkerCoroutine());
    co_await AwaitIfAny(PlayDialogue(dialogue, DialoguePlayer::Skip::Allowed, dialogueTop));

    GoOn();
    camera = AdventureCameraMovement::Current();
    if (cameraMarker && camera && camera->OverrideTarget() == cameraMarker.Get())
        camera->SetCustomTarget(nullptr);
}

void SpawnPoint::SwitchThings() const {
    for (const Ref<Object>& object : deactivate)
        if (object) object->SetActive(false);
    for (const Ref<Object>& object : activate)
        if (object) object->SetActive(true);
    for (const Ref<Component>& component : disable)
        if (component) component->SetEnabled(false);
    for (const Ref<Component>& component : enable)
        if (component) component->SetEnabled(true);
}

void SpawnPoint::GoOn() {
    if (loadAfterDialogue.IsSet()) {
        if (GameManager* game = GameManager::Instance()) game->Load(loadAfterDialogue);
    } else if (openMenu != MenuId::None) {
        if (MenuManager* menus = MenuManager::Instance()) menus->Open(openMenu);
    }
}

}  // namespace quib
