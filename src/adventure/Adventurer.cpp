/*
 * Takes the player from room to room and keeps the right character in the current one. LoadRoom
 * makes the asset current and starts a coroutine, which loads the scene and hands over to
 * StartRoom; that saves the location, places the character and starts the spawn point's routine.
 * Beside this path, a change of the asset or of its instance raises OnRoomChanged, and
 * ChooseCharacter answers by swapping or moving the characters. Collisions are switched off when
 * loading begins and on again at the end of the spawn routine.
 */
#include "adventure/Adventurer.h"

#include <algorithm>

#include "adventure/house/InputLock.h"
#include "adventure/input/AdventureInputManager.h"
#include "adventure/rooms/ISpawnPoint.h"
#include "adventure/rooms/RoomPiece.h"
#include "core/math/Vectors.h"
#include "core/objects/InstanceOf.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Material.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/EventSystem.h"
#include "game/catalog/BattleChapter.h"
#include "game/flow/Admission.h"
#include "game/flow/DialoguePlayer.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"
#include "presentation/audio/FollowListener.h"
#include "presentation/audio/Sound.h"
#include "ui/menus/Menu.h"

namespace quib {

REGISTER_COMPONENT(Adventurer)

Adventurer* Adventurer::Main() {
    return dynamic_cast<Adventurer*>(House::Main());
}

HouseInput* Adventurer::PlayerInput() const {
    return input.Get();
}

Rect Adventurer::CameraLimits() const {
    const Room* room = CurrentRoomInstance();
    return room ? room->GetCameraLimits() : Rect();
}

void Adventurer::OnEnabled() {
    Ref<House>& main = InstanceOf<House>();
    // A house that is already enabled stays the main one and the newcomer goes. If the known one
    // is gone or disabled, the newcomer takes its place.
    if (main && main != this && main->IsActiveAndEnabled()) return Destroy();
    main = this;
    SetCurrentCharacter(tobran.Get());
    if (quib) quib->Owner().SetActive(false);
    WhileEnabled(OnRoomChanged, &Adventurer::ChooseCharacter);
}

// Loading

RoutineHandle Adventurer::LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr argument,
                                   LoadingPreset preset) {
    const GameManager* game = GameManager::Instance();
    return LoadRoom(room, spawnPoint, std::move(argument), game ? game->GetLoadingPreset(preset) : nullptr);
}

RoutineHandle Adventurer::LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr argument,
                                   const LoadSettings* settings) {
    // Both refusals come before anything is changed, so the current room simply goes on. The
    // caller gets an empty handle.
    const std::string name = room.Name();
    if (GameManager::Current().IsLoading()) {
        LogWarning("Cannot load room {0}: Already loading", name);
        return {};
    }
    if (!MayEnter(room)) return {};
    if (Room* left = CurrentRoomInstance()) left->MarkVisible(true);  // stays visible until it is unloaded
    if (currentCharacter) currentCharacter->SetDisableCollisions(true);
    LogInfo("Adventurer: Loading room {0} (spawn point: {1})", name, spawnPoint);
    // The last room's spawn routine could otherwise play a dialogue or switch collisions back on
    // during loading.
    starting.Stop();
    // Must come before the coroutine, which takes the scene to load from the current asset.
    SetCurrentRoomAsset(&room);
    // The settings are copied, because the coroutine may outlive what the pointer refers to.
    return Start(LoadRoomCoroutine(spawnPoint, std::move(argument),
                                   settings ? std::optional(*settings) : std::nullopt));
}

Routine Adventurer::LoadRoomCoroutine(std::string spawnPoint, SpawnArgumentPtr argument,
                                      std::optional<LoadSettings> settings) {
    const RoutineHandle load = GameManager::Current().LoadLevelCoroutine(
        {{currentRoomAsset->roomScene, true}}, settings ? &*settings : nullptr);
    if (!co_await load) co_return;
    Room* room = CurrentRoomInstance();
    if (Check(room, "There is no room in the scene {0}", currentRoomAsset->roomScene.path))
        StartRoom(*room, spawnPoint, argument);
}

// An unknown name is reported before the default is used; an empty one is a normal request for the
// default. Inactive spawn points are searched too.
static ISpawnPoint* FindSpawnPoint(const Room& room, const std::string& name) {
    for (ISpawnPoint* spawnPoint : room.Owner().AllInChildren<ISpawnPoint>(Include::All))
        if (!name.empty() && spawnPoint->Identifier() == name) return spawnPoint;
    Check(name.empty(), "No spawn point '{0}' found in room {1}", name, room.Owner().Name());
    return room.DefaultSpawnPoint();
}

void Adventurer::StartRoom(Room& room, const std::string& spawnPointName, SpawnArgumentPtr argument) {
    ISpawnPoint* spawnPoint = FindSpawnPoint(room, spawnPointName);
    GameSave* save = SaveKeeper::Current().Save();
    // The name is saved as it was asked for, so an empty one leads to the room's default again on
    // continuing. Spawn points can opt out, and then the last saved location stays.
    if (save && room.Asset() && !(spawnPoint && spawnPoint->NoContinuePoint()))
        save->SetLastAdventureLocation(GameSaveReference::FromRoom(*room.Asset(), spawnPointName));
    // Without any spawn point the character is put at the room's own origin.
    const glm::vec2 place =
        spawnPoint ? spawnPoint->Position() : glm::vec2(room.Owner().transform.WorldPosition());
    if (currentCharacter) currentCharacter->Owner().transform.SetWorldPosition(XY(place, 0));
    room.StartInRoom();
    // Once it is day it stays day, and the save is not asked again.
    isDay = isDay || (save && morning.IsSet() && save->HasDialogBeenPlayed(morning));
    ShowDay(room);
    // The handle is kept in a field so that LoadRoom can stop the routine.
    Start(StartRoomCoroutine(spawnPoint, std::move(argument)), starting);
    PlayMusic();
}

// Pieces of the current room change at once. The music follows when the next room starts, because
// that is where PlayMusic is called.
void Adventurer::MakeDay() {
    isDay = true;
    if (const Room* room = CurrentRoomInstance()) ShowDay(*room);
}

void Adventurer::ShowDay(const Room& room) const {
    if (!isDay) return;
    for (RoomPiece* piece : room.Owner().AllInChildren<RoomPiece>())
        piece->ShowDay();
}

void Adventurer::PlayMusic() {
    SoundDef* const music = isDay ? dayMusic.Get() : nightMusic.Get();
    Sound::Stop(*this, isDay ? nightMusic.Get() : dayMusic.Get());
    // Music that is already playing runs on from room to room instead of starting over.
    if (!Sound::IsPlaying(*this, music)) Sound::Play(*this, music);
}

// Waits for the spawn point first, then delivers messages one set after another, and only then
// lets the character collide again.
Routine Adventurer::StartRoomCoroutine(Ref<ISpawnPoint> spawnPoint, SpawnArgumentPtr argument) {
    if (spawnPoint) co_await AwaitIfAny(spawnPoint->OnSpawned(argument));
    // An index stays usable if the list changes while the loop is suspended; an iterator might
    // not.
    for (size_t i = 0; i < messagesTriggers.size(); ++i) {
        const MessagesTrigger& trigger = messagesTriggers[i];
        // Not in the first room, when the player has only just come to the house. Messages that were
        // announced before the game was closed do arrive there.
        const bool isTime = previousRoomAsset || UISmartphone::IsAnnounced(trigger.messageSet);
        // Asked anew for each trigger, because the dialogue of the one before may have met
        // requirements or begun to load a room.
        if (isTime && !GameManager::Current().IsLoading() && !UISmartphone::HasReceived(trigger.messageSet) &&
            GameProgression::AreRequirementsMet(trigger.requirements))
            co_await ReceiveMessagesCoroutine(trigger);
    }
    if (currentCharacter) currentCharacter->SetDisableCollisions(false);
}

Routine Adventurer::ReceiveMessagesCoroutine(MessagesTrigger trigger) {
    // Held until the coroutine ends, also when it returns early for want of a phone.
    const InputLock lock;
    // Announced before the dialogue, so that messages cut off by closing the game can still arrive
    // in the first room next time.
    UISmartphone::Announce(trigger.messageSet);
    if (currentCharacter) {
        currentCharacter->WalkStop(true);
        currentCharacter->SetFaceAngle(FaceDirectionToAngle(FaceDirection::Down));
    }
    co_await PlayDialogue(trigger.dialogue, DialoguePlayer::Skip::Allowed);
    UISmartphone* phone = UISmartphone::FindSmartphone();
    if (!phone) co_return;
    phone->ReceiveMessages(trigger.messageSet);
    MenuManager::Instance()->Open(MenuId::Main);
    // The menu selects an item of its own while it opens, so keep selecting the phone.
    const Ref<Menu> menu = MenuManager::Instance()->GetMenu(MenuId::Main);
    // References rather than pointers, because the menu or the phone may be destroyed between two
    // frames; the loop tests both.
    const Ref<UISmartphone> shown = phone;
    // Half a second of unscaled time, so the loop also ends while the game's time is slowed or
    // stopped.
    const double end = World::Current().time.Exact(Clock::Unscaled) + 0.5;
    while (World::Current().time.Exact(Clock::Unscaled) < end && menu && menu->IsOpen() && shown) {
        World::Current().Part<EventSystem>().Select(&shown->Owner());
        co_await NextFrame();
    }
    co_await While([&] { return menu && menu->IsOpen(); });  // no dialogue while the player reads
}

// The room

Room* Adventurer::CurrentRoomInstance() const {
    const Object* room = currentRoomAsset ? currentRoomAsset->RoomInstance() : nullptr;
    return room ? room->Get<Room>() : nullptr;
}

// Order matters: listeners of OnRoomAssetChanged already see the new current and previous asset.
// The final call usually passes null, as the new room isn't loaded yet, and so ChooseCharacter
// takes the character out of the old room before that is unloaded. Setting the same asset again
// changes nothing, not even the previous one.
void Adventurer::SetCurrentRoomAsset(RoomAsset* value) {
    if (currentRoomAsset == value) return;
    if (currentRoomAsset)
        currentRoomAsset->OnRoomInstanceChanged.Unsubscribe(this, &Adventurer::RoomInstanceChanged);
    previousRoomAsset = std::exchange(currentRoomAsset, value);
    OnRoomAssetChanged(previousRoomAsset.Get(), value);
    if (value) value->OnRoomInstanceChanged.Subscribe(this, &Adventurer::RoomInstanceChanged);
    OnRoomChanged(CurrentRoomInstance());
}

void Adventurer::RoomInstanceChanged(Object*) {
    OnRoomChanged(CurrentRoomInstance());
}

// The character

AdventureCharacter* Adventurer::GetCharacter(RoomCharacter character) const {
    switch (character) {
        case RoomCharacter::Tobran: return tobran.Get();
        case RoomCharacter::Quib: return quib.Get();
        default: return nullptr;
    }
}

void Adventurer::SetCurrentCharacter(AdventureCharacter* value) {
    if (currentCharacter == value) return;
    currentCharacter = value;
    // With null the listener keeps its last target.
    if (FollowListener* ears = FollowListener::Main(); ears && value) ears->target = &value->Owner();
}

/// Characters only visit the rooms: they must not be unloaded with them.
void Adventurer::ChooseCharacter(Room* room) {
    if (!room) {
        if (!currentCharacter) return;
        currentCharacter->WalkStop(true);  // or he would go on in the next room
        return MoveToHouseScene(*currentCharacter);
    }
    AdventureCharacter* wanted = GetCharacter(room->PlayerCharacter());
    if (currentCharacter != wanted) {
        // Remembered here, because SetCurrentCharacter overwrites the field and the new character
        // needs the old one's place.
        const Ref<AdventureCharacter> old = currentCharacter;
        const bool hasNoCollisions = old && old->DisableCollisions();  // an inactive one never has any
        if (old) {
            old->Owner().SetActive(false);
            MoveToHouseScene(*old);
        }
        SetCurrentCharacter(wanted);
        if (wanted) {
            wanted->Owner().SetActive(true);
            if (old) wanted->Owner().transform.SetWorldPosition(old->Owner().transform.WorldPosition());
            // During loading collisions are off, and the newcomer must take that over until the
            // spawn routine ends.
            wanted->SetDisableCollisions(hasNoCollisions);
        }
    }
    if (wanted) wanted->Owner().SetParent(&room->Owner(), KeepPlace::InWorld);
}

void Adventurer::MoveToHouseScene(AdventureCharacter& character) const {
    // Detached first, so that he no longer hangs on an object of the room when he changes scenes.
    character.Owner().SetParent(nullptr, KeepPlace::InWorld);
    World::Current().scenes.Move(character.Owner(), *Owner().HomeScene());
}

}  // namespace quib
