/*
 * Leads the player from a room into a chapter's battles. Walking in, spawning here and outside
 * calls all meet in TriggerBattle, which starts one routine on the house. That routine asks, then
 * either walks the character back or on to the battle, plays the comic if the chapter begins, and
 * loads a level. The object hides itself while its chapter is locked or once the save shows it as
 * completed.
 */
#include "adventure/hotspots/BattleTrigger.h"

#include <algorithm>

#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/house/House.h"
#include "adventure/house/InputLock.h"
#include "adventure/walking/AdventureCharacter.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/ComicPlayer.h"
#include "game/flow/DialoguePlayer.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(BattleTrigger)

void BattleTrigger::OnEnabled() {
    const std::string name = Owner().Name();
    // The checks stop at the first failure, so only that one is logged. Later code relies on them:
    // it takes the front of levels and dereferences returnTo without testing.
    if (!Check(dialogue.IsSet(), "BattleTrigger {0}: dialogueNode must be set", name) ||
        !Check(bool(returnTo), "BattleTrigger {0}: returnTo target must be set", name) ||
        !Check(chapter && !chapter->levels.empty(), "BattleTrigger {0}: it has no chapter with levels", name))
        return SetEnabled(false);
    if (chapter->IsLocked()) return Owner().SetActive(false);
    // The answer comes through SaveReady, so the chapter's completion is judged only with a save
    // at hand. OnDisabled withdraws the request.
    SaveKeeper::Current().OnReady(this, &BattleTrigger::SaveReady);
}

void BattleTrigger::OnDisabled() {
    SaveKeeper::Current().CancelReady(this, &BattleTrigger::SaveReady);
}

void BattleTrigger::SaveReady(GameSave& save) {
    if (save.IsChapterCompleted(*chapter)) Owner().SetActive(false);
}

const std::string& BattleTrigger::Identifier() const {
    static const std::string identifier = "BattleTrigger";
    return identifier;
}

glm::vec2 BattleTrigger::Position() const {
    return Owner().transform.WorldPosition();
}

RoutineHandle BattleTrigger::OnSpawned(SpawnArgumentPtr argument) {
    static const SpawnArgs usual;
    // A null argument or one of another type gives null here, and the defaults of SpawnArgs apply.
    // These skip the question, while a plain TriggerBattle() asks it.
    const auto* given = dynamic_cast<const SpawnArgs*>(argument.get());
    const SpawnArgs& args = given ? *given : usual;
    return TriggerBattle(args.skipChoice, args.forceBeginChapter);
}

void BattleTrigger::OnOverlapBegun(Collider& other) {
    if (House::WalkerWith(other)) TriggerBattle();
}

RoutineHandle BattleTrigger::TriggerBattle(bool skipChoice, bool forceBeginChapter) {
    House* house = House::Main();
    // While one run lasts, further overlaps or calls get an empty handle and change nothing.
    if (executing.IsRunning() || !house) return {};
    // Runs on the house: this object is inactive once the chapter is won, but its beginning can still be
    // replayed.
    return house->Start(TriggerCoroutine(skipChoice, forceBeginChapter), executing);
}

static AdventureCharacter* Character() {
    return AdventureCharacter::Main();
}

Routine BattleTrigger::TriggerCoroutine(bool skipChoice, bool forceBeginChapter) {
    if (AdventureCharacter* character = Character()) character->WalkStop();
    // Lives in the coroutine's frame, so it spans all the awaits below and ends at whichever
    // co_return is reached.
    const InputLock lock;
    GameSave* save = SaveKeeper::Current().Save();
    if (!Check(save, "{0}: There is no saved game yet", Owner().Path())) co_return;
    const int lastCompleted = save->GetLastLevelWithState(*chapter, GameSave::LevelState::Completed);
    // A negative result means that no level is completed. Forcing begins the chapter anew whatever
    // the save says.
    const bool begins = forceBeginChapter || lastCompleted < 0;
    if (!skipChoice) {
        co_await Ask();
        const DialoguePlayer* dialogues = DialoguePlayer::Main();
        // A missing dialogue player or a missing answer counts as a no.
        if (!dialogues || dialogues->DialogReturnValue() != true) {
            co_await GoBack();
            co_return;
        }
        // Fetched anew, because the character may have changed or gone during the dialogue.
        AdventureCharacter* character = Character();
        if (walkTo && character)
            co_await AwaitIfAny(
                character->WalkTo(walkTo->transform.WorldPosition(), walkToFaceDirection, true));
        co_await Wait::ForSeconds(0.5);
    }
    if (begins) {
        // Comes before the unlocking, so a comic that doesn't finish leaves the save untouched.
        if (comic && !co_await AwaitIfAny(PlayComic(comic))) co_return;
        save->UnlockChapter(*chapter);
        save->SetLevelState(*chapter->levels.front(), GameSave::LevelState::Unlocked);
    }
    Load(begins, lastCompleted);
}

Routine BattleTrigger::Ask() {
    // Held as a Ref because the character can vanish while the dialogue is awaited.
    const Ref<AdventureCharacter> character = Character();
    if (character) character->ShowExclamationMark(true);
    co_await AwaitIfAny(PlayDialogue(dialogue, DialoguePlayer::Skip::Allowed, dialogueTop));
    if (character) character->ShowExclamationMark(false);
}

Routine BattleTrigger::GoBack() {
    if (AdventureCharacter* character = Character())
        co_await AwaitIfAny(
            character->WalkTo(returnTo->transform.WorldPosition(), returnToFaceDirection, true));
    if (returnToHotspot) co_await returnToHotspot->TriggerAction();
}

void BattleTrigger::Load(bool begins, int lastCompleted) {
    GameManager& game = GameManager::Current();
    const LoadSettings* settings = comic ? game.GetLoadingPreset(LoadingPreset::ComicToBattle) : nullptr;
    if (!begins) {
        const int last = int(chapter->levels.size()) - 1;
        // With five levels, last is 4: after level 2 this loads level 3, and after level 4 the
        // minimum keeps the index at 4 instead of running past the end.
        game.LoadBattle(*chapter->levels[size_t(std::min(lastCompleted + 1, last))], settings);
    } else if (loadAnotherScene) {
        game.Load(otherScene);
    } else {
        game.LoadBattle(*chapter, settings);
    }
}

}  // namespace quib
