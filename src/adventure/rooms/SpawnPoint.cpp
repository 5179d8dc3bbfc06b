/*
 * Runs an arrival in a room as a routine of three stages: prepare the room and camera, wait for
 * the dialogues, then open what comes next. Input stays locked throughout. What the first stage
 * takes over is given back at different times: the camera after the arrival or on disabling, the
 * level selection on destruction.
 */
#include "adventure/rooms/SpawnPoint.h"

#include "adventure/camera/AdventureCameraMarker.h"
#include "adventure/camera/AdventureCameraMovement.h"
#include "adventure/house/AdventureInteraction.h"
#include "adventure/house/House.h"
#include "adventure/house/InputLock.h"
#include "adventure/rooms/Room.h"
#include "adventure/rooms/RoomPiece.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"
#include "story/credits/CreditsManager.h"
#include "ui/levels/LevelSelectionManager.h"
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
    // A local of the coroutine, so it lives across the co_await below and is released when the
    // routine ends or is destroyed.
    const InputLock lock;
    BeforeSpawn();
    co_await DialogCoroutine();
    AfterSpawn();
}

void SpawnPoint::BeforeSpawn() {
    AdventureCameraMovement* camera = AdventureCameraMovement::Main();
    if (cameraMarker && camera) camera->SetCustomTarget(cameraMarker.Get());
    SwitchThings();
    if (lockLevelSelectionTo) LevelSelectionManager::SetLockToLevel(lockLevelSelectionTo.Get());
    House* house = House::Main();
    if (isDay && house) house->MakeDay();
    HouseWalker* character = house ? house->Walker() : nullptr;
    if (character && faceDirection != FaceDirection::None)
        character->SetFaceAngle(FaceDirectionToAngle(faceDirection));
}

void SpawnPoint::SwitchThings() const {
    // Switching off comes before switching on, so an object in both lists ends up active.
    for (const Ref<Object>& object : deactivate)
        if (object) object->SetActive(false);
    for (const Ref<Object>& object : activate)
        if (object) object->SetActive(true);
    for (const Ref<Component>& component : disable)
        if (component) component->SetEnabled(false);
    for (const Ref<Component>& component : enable)
        if (component) component->SetEnabled(true);
}

Routine SpawnPoint::DialogCoroutine() {
    IDialogueMarker* marker =
        initDialogueMarkerId.empty() ? nullptr : AdventureDialogueMarker::GetMarker(initDialogueMarkerId);
    // Not awaited: the marker's routine runs alongside the dialogues, and the arrival doesn't wait
    // for it.
    if (marker) Start(marker->MarkerCoroutine());
    for (size_t i = 0; i < firstDialogues.size(); ++i) {
        // Fetched anew for each dialogue, since the one before may have taken many frames. Without
        // a save, the first dialogues are skipped.
        const GameSave* save = SaveKeeper::Current().Save();
        if (save && !save->HasDialogBeenPlayed(firstDialogues[i]))
            co_await AwaitIfAny(PlayDialogue(firstDialogues[i], DialoguePlayer::Skip::Allowed, dialogueTop));
    }
    co_await AdventureInteraction::Play(interaction, dialogue, DialoguePlayer::Skip::Allowed, dialogueTop,
                                        AdventureInteraction::Dialogue::IsPlayed);
}

void SpawnPoint::AfterSpawn() {
    OpenNextPlace();
    ReleaseCamera();
}

/// The spawn point may be disabled during a dialogue.
void SpawnPoint::OnDisabled() {
    ReleaseCamera();
}

void SpawnPoint::ReleaseCamera() const {
    AdventureCameraMovement* camera = AdventureCameraMovement::Main();
    // Lets go only of its own marker, so a target set by somebody else in the meantime stays. This
    // also makes a second call, from OnDisabled after AfterSpawn, harmless.
    if (cameraMarker && camera && camera->OverrideTarget() == cameraMarker.Get())
        camera->SetCustomTarget(nullptr);
}

void SpawnPoint::OpenNextPlace() {
    // At most one of these happens: credits come before any other load, and a load before the
    // menu. With both a room and a menu set, the menu stays closed.
    if (loadAfterDialogue.load == GameLoadReference::LoadType::Credits) {
        CreditsManager::Play(creditsReturnTo);
    } else if (loadAfterDialogue.IsSet()) {
        if (GameManager* game = GameManager::Instance()) game->Load(loadAfterDialogue);
    } else if (openMenu != MenuId::None) {
        if (MenuManager* menus = MenuManager::Instance()) menus->Open(openMenu);
    }
}

void SpawnPoint::OnDestroyed() {
    // A lock that has since been set to a different level is left alone.
    if (lockLevelSelectionTo && LevelSelectionManager::LockToLevel() == lockLevelSelectionTo.Get())
        LevelSelectionManager::SetLockToLevel(nullptr);
}

}  // namespace quib
