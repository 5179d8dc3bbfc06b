/*
 * Turns a won level into saved progress and then moves the player on. SaveVictory marks the level
 * as completed, then unlocks the next one or leaves the rest to SaveChapterEnd.
 * CompleteLevelAndContinue is the part the player sees: hooks, dialogue, comic and camera marker
 * in that order, then the next level or LeaveChapter. It doesn't call SaveVictory, so the progress
 * has to be saved separately.
 */
#include "battle/flow/LevelCompletion.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "engine/log/Log.h"
#include "game/achievements/AchievementManager.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/ComicPlayer.h"
#include "game/flow/DialogueMarkers.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"
#include "presentation/audio/MusicDirector.h"
#include "ui/menus/MenuManager.h"

namespace quib {
namespace {

constexpr const char* lastChapter = "Spy";
constexpr const char* bonusChapter = "Bonus";

// Both are needed: without an end dialogue, the comic isn't played and the loading preset for it
// isn't used either.
bool HasComicAfterDialogue(const BattleLevel& level) {
    return level.endDialogue.IsSet() && level.comicAfterEndDialogue.comic;
}

}  // namespace

void SaveVictory(const BattleLevel& level) {
    GameSave* save = SaveKeeper::Current().Save();
    if (!save) return;
    // Has to come before SaveChapterEnd, which counts this level among the completed ones.
    save->SetLevelState(level, GameSave::LevelState::Completed);
    const BattleLevel* next = level.chapter->GetNextLevel(level);
    if (!next) return SaveChapterEnd(*level.chapter);
    save->SetLevelState(*next, GameSave::LevelState::Unlocked);
    save->SetLastBattleLocation(GameSaveReference::FromLevel(*next));
}

void SaveChapterEnd(const BattleChapter& chapter) {
    GameSave* save = SaveKeeper::Current().Save();
    if (!save) return;
    // An empty entry counts as done, or it would keep the chapter open for good.
    auto isDone = [&](const Ref<BattleLevel>& level) { return !level || save->IsLevelCompleted(*level); };
    // Where levels can be played in any order, having no next level proves nothing. With two of
    // three levels completed, the chapter stays open.
    if (chapter.nonSequentialLevels && !std::ranges::all_of(chapter.levels, isDone)) return;
    save->CompleteChapter(chapter);
    if (auto* achievements = AchievementManager::Instance())
        achievements->AchievedChapter(chapter.identifier);
    if (chapter.nonSequentialLevels) return;
    const bool isGameOver = chapter.identifier == lastChapter;
    GameSaveReference place = save->ContinuePoint();
    place.chapterId = isGameOver && save->IsChapterUnlocked(bonusChapter) ? bonusChapter : chapter.identifier;
    place.levelIndex = -1;
    save->SetLastBattleLocation(place);
    save->ContinueAfter(chapter);
}

Routine CompleteLevelAndContinue(Ref<LevelRun> run, LevelCompletion completion) {
    Battleground& battle = Battleground::Current();
    const Ref<BattleLevel> level = battle.Level();
    // RunHook only calls listeners while the phase is LevelEnd, so the phase must have changed
    // before this routine starts.
    co_await run->RunHook(battle.OnBeforeLevelEnd.Listeners(), Phase::LevelEnd);
    if (MenuManager* menus = MenuManager::Instance()) menus->Open(MenuId::Empty);  // until the next curtain
    if (!battle.IsCutsceneLevel()) co_await Wait::ForUnscaledSeconds(battle.waitBeforeLevelEnd);
    if (!level) {  // the grid was tried out by itself
        LogInfo("Cannot load next level, no chapter set.");
        co_return;
    }
    if (!level->chapter) {  // it was tried out by itself, so start it again
        if (!GameManager::Current().IsLoading()) battle.LoadLevel(*level);
        co_return;
    }
    co_await AwaitIfAny(LevelRun::PlaySkippableDialogue(level->endDialogue));
    if (HasComicAfterDialogue(*level)) {
        if (auto* music = battle.Get<MusicDirector>()) music->Change(nullptr, true);
        co_await AwaitIfAny(PlayComic(level->comicAfterEndDialogue.comic));
    }
    // Started but not awaited, so that loading begins while the marker still runs.
    if (IDialogueMarker* last = DialogueMarkers::Current().GetMarker("endCameraFocus"))
        run->Start(last->MarkerCoroutine());  // visible until the curtain closes

    BattleChapter& chapter = *level->chapter;
    // In a chapter without a fixed order, each victory leads out of the chapter, even if levels
    // are left.
    if (completion.endsChapter || chapter.nonSequentialLevels || chapter.IsLastLevel(*level)) {
        LeaveChapter(chapter);
        co_return;
    }
    BattleLevel* next = chapter.GetNextLevel(*level);
    if (!Check(next, "Battleground: Could not get next level of '{0}' in chapter '{1}'", level->Name(),
               chapter.Name()))
        co_return;
    // After a comic this level chooses the preset, otherwise the next level does.
    const LoadingPreset preset =
        HasComicAfterDialogue(*level) ? level->loadingPresetAfterComic : next->loadingPreset;
    // Points into the routine's own copy of the completion, which outlives all the waits above.
    const LoadSettings* settings =
        completion.loadSettings ? &*completion.loadSettings : GameManager::Current().GetLoadingPreset(preset);
    battle.LoadLevel(*next, settings, false);  // the music goes on
}

void LeaveChapter(BattleChapter& chapter) {
    LogInfo("Chapter finished!");
    // Sent before the check for loading, so a finished game is reported even if the player is
    // already leaving.
    if (chapter.identifier == lastChapter) QuibAnalytics::GameCompleted{}.Send();
    GameManager& game = GameManager::Current();
    if (game.IsLoading()) return;  // the player is on his way elsewhere
    if (game.Load(chapter.returnTo, game.GetLoadingPreset(LoadingPreset::EndChapter))) return;
    LogWarning("Chapter {0} has nowhere to return to defined", chapter.Name());
    game.LoadStartScene();
}

}  // namespace quib
