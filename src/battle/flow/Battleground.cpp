/*
 * Takes a battle from loading a level to its end and holds what belongs to the current one.
 * LoadLevel leaves the old level, loads the scenes and passes the new grid to StartLevel, which
 * gathers the heroes and gives the grid fresh statistics and a fresh LevelRun. That run carries
 * the routines of the phases; the methods here switch phases and start them. Leaving and winning
 * both pass through PhaseLevelEnd, where isLevelRunning makes sure that the end is reported once
 * per start.
 */
#include "battle/flow/Battleground.h"

#include <algorithm>

#include "battle/flow/BattleCommander.h"
#include "battle/flow/LevelCompletion.h"
#include "battle/flow/LevelStatistics.h"
#include "battle/flow/display/Explanation.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/Raise.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scene.h"
#include "game/achievements/AchievementManager.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/Admission.h"
#include "game/flow/DialoguePlayer.h"
#include "game/flow/GameManager.h"
#include "presentation/audio/MusicDirector.h"

namespace quib {

REGISTER_COMPONENT(Battleground)

Battleground* Battleground::Main() {
    return dynamic_cast<Battleground*>(GridBattle::Main());
}

Battleground& Battleground::Current() {
    // Casting to a reference throws std::bad_cast if the current battle is of another kind, where
    // Main returns null.
    return dynamic_cast<Battleground&>(Battle());
}

AchievementManager* Battleground::Achievements() {
    const Battleground* battle = Main();
    // A level without a chapter is a trial.
    const bool isTrial = !battle || (battle->Level() && !battle->Level()->chapter);
    return isTrial ? nullptr : AchievementManager::Instance();
}

HeroSelection* Battleground::Selection() const {
    return commander.Get();
}

void Battleground::OnEnabled() {
    // If it can't become the main battle it removes itself and leaves the victory event alone.
    if (!BecomeMain()) return Destroy();
    WhileEnabled(OnVictoryClaimed, &Battleground::SaveVictory);
}

// Loading and starting.

Routine Battleground::Unload() {
    LeaveLevel();
    return {};
}

/// Counts as leaving early, unless the level is already over.
void Battleground::LeaveLevel() {
    // PhaseLevelEnd expects its caller to have claimed the end, and it clears isLevelRunning. So a
    // second call, as when StartLevel follows LoadLevel, reports nothing more.
    if (isLevelRunning) {
        ClaimLevelEnd();
        PhaseLevelEnd(QuibAnalytics::LevelEnd::EndType::Abort, "");
    }
    grid = nullptr;
    commander = nullptr;
}

RoutineHandle Battleground::LoadLevel(BattleChapter& chapter, int levelIndex) {
    BattleLevel* found = chapter.FindLevel(levelIndex);
    if (!Check(found, "The chapter {0} has no level {1}", chapter.Name(), levelIndex)) return {};
    LogInfo("Battleground: Loading level #{0} in {1}", levelIndex, chapter.Name());
    return LoadLevel(*found);
}

RoutineHandle Battleground::LoadLevel(BattleLevel& newLevel, const LoadSettings* settings, bool stopMusic) {
    GameManager& game = GameManager::Current();
    const std::string& name = newLevel.blueprint.path;  // trial levels have no other name
    if (game.IsLoading()) {
        LogWarning("Cannot load level {0}: Already loading", name);
        return {};
    }
    // The refusals come before LeaveLevel, so a request that is turned down doesn't end the level
    // being played.
    if (!MayPlay(newLevel)) return {};
    LogInfo("Battleground: Loading level {0}", name);
    LeaveLevel();
    // Has to follow LeaveLevel, which reports the abort under `level`. The other way round, the
    // new level would be reported as left.
    SetLevel(newLevel);
    if (auto* music = Get<MusicDirector>(); music && stopMusic) music->Stop();
    const LoadSettings* usual = game.GetLoadingPreset(LoadingPreset::Battle);
    // The caller's settings win over the preset, and the preset over the defaults. They are passed
    // by value, since the routine outlives this call and the pointer may not.
    return Start(LoadScenes(settings ? *settings : usual ? *usual : LoadSettings()));
}

Routine Battleground::LoadScenes(LoadSettings settings) {
    std::vector<SceneToLoad> scenes{{level->blueprint, true}};
    // A scene that is unnamed or doesn't exist is logged and left out; the level loads without it.
    for (const SceneReference& scene : level->scenes)
        if (scene.path.empty())
            LogWarning("LoadLevel: Additional level scene path null or empty");
        else if (Check(scene.IsSet(), "The level {0} wants the scene '{1}', which there isn't", level->Name(),
                       scene.path))
            scenes.push_back({scene});
    // `settings` is the routine's own copy and lives as long as the routine, so its address stays
    // valid during the wait.
    if (co_await GameManager::Current().LoadLevelCoroutine(std::move(scenes), &settings)) StartLevel(*level);
}

void Battleground::SetLevel(BattleLevel& value) {
    lastLevel = level;
    level = &value;
}

void Battleground::StartLevel(BattleLevel& newLevel) {
    const Scene* scene = newLevel.blueprint.Scene();
    if (!Check(scene, "Cannot start level {0}: It is not loaded", newLevel.Name())) return;
    LogInfo("Battleground: Starting level {0}", newLevel.blueprint.path);
    SetLevel(newLevel);
    // Looks at the root objects alone, not below them, and takes the first grid.
    for (Object* root : scene->Roots())
        if (Grid* found = root->Get<Grid>()) return StartLevel(*found);
    LogError("Cannot start level {0}: It has no grid", newLevel.Name());
}

void Battleground::StartLevel(Grid& newGrid) {
    // Comes first because it clears the grid and commander that are set next.
    LeaveLevel();
    grid = &newGrid;
    commander = newGrid.Owner().GetInChildren<BattleCommander>();
    // Grids without a commander of their own get one here, so the level can be controlled either
    // way.
    if (!commander) commander = &newGrid.Owner().Add<BattleCommander>();
    if (newGrid.markTemplates.attackMarks.empty()) newGrid.markTemplates = markTemplates;
    heroes.Find(AllElements());
    // A missing hero is logged, but the level starts all the same.
    Check(MainPlayer(), "There is no hero in {0}", newGrid.Owner().Path());
    auto findKind = [&](ElementKind kind) {
        auto found =
            std::ranges::find_if(AllElements(), [&](const Ref<CellElement>& one) { return one->Is(kind); });
        return found == AllElements().end() ? nullptr : found->Get();
    };
    // Null if the level has none; with several, the first one found.
    boss = findKind(ElementKind::Boss);
    isCutsceneLevel = findKind(ElementKind::Cutscene);
    levelStartTime = World::Current().time.Now(Clock::Unscaled);
    if (run) run->DestroyNow();  // the same grid starts again
    if (statistics) statistics->DestroyNow();
    statistics = &newGrid.Owner().Add<LevelStatistics>();
    run = &newGrid.Owner().Add<LevelRun>();
    // Set before Begin starts, so that an end reached from in there is reported too.
    isLevelRunning = true;
    run->Start(run->Begin());
}

bool Battleground::CanReturnToSpaceship() const {
    return grid && grid->blueprint && grid->blueprint->canReturnToSpaceship;
}

bool Battleground::AnyEnemiesLeft(bool ignoreMinions, bool ignoreSpawners) const {
    return std::ranges::any_of(AllElements(), [&](const Ref<CellElement>& element) {
        // `ignoreSpawners` concerns the invisible ones alone: a visible spawner still counts.
        // RequiredToWin is respected, so a plain enemy without it doesn't keep the level going.
        return ElementCountsAsEnemy(*element, ignoreMinions, ignoreSpawners, false);
    });
}

bool Battleground::ElementCountsAsEnemy(const CellElement& element, bool ignoreMinions,
                                        bool ignoreInvisibleSpawners, bool ignoreRequiredToWin) {
    if (ignoreMinions && element.Is(ElementKind::Minion)) return false;
    const bool isRequired = ignoreRequiredToWin || element.Is(ElementKind::RequiredToWin);
    // Decided before the line below, so that an invisible spawner doesn't count through another of
    // its kinds. Unlike a visible one it has to be required.
    if (element.Is(ElementKind::InvisibleSpawner)) return !ignoreInvisibleSpawners && isRequired;
    return element.Is(ElementKind::Spawner | ElementKind::Statue) ||
           (element.Is(ElementKind::Enemy) && isRequired);
}

// The end of a level.

void Battleground::PhaseLevelEnd(QuibAnalytics::LevelEnd::EndType type, const std::string& killedBy) {
    // A hero who has left the grid is placed where he died, and at (0, 0) if there is no such cell
    // either.
    auto placeOf = [](const PlayerElement* hero) {
        const Cell* cell = !hero ? nullptr : hero->MainCell() ? hero->MainCell() : hero->DeathCell();
        return cell ? cell->coords : glm::ivec2(0);
    };
    // The flag is cleared even without a level to report, as for a grid that is tried out by
    // itself.
    if (std::exchange(isLevelRunning, false) && level)
        QuibAnalytics::LevelEnd{.levelIdentifier = level->identifier,
                                .type = type,
                                .locationQuib = placeOf(QuibPlayer()),
                                .locationZendri = placeOf(ZendriPlayer()),
                                .duration = World::Current().time.Now(Clock::Unscaled) - levelStartTime,
                                .killedBy = killedBy}
            .Send();
    DeathLock::Current().Release();
    hasCompletedLevel = false;
    SetCurrentPhase(Phase::LevelEnd);
    // From here to the end, whatever the level still had planned is dropped: decisions, attacks,
    // enemy turns, one-time listeners and queued routines. Otherwise it could still run after the
    // end.
    heroes.SetDecisions({});
    ClearAttackingPlayers();
    enemyTurnElements.clear();
    OnBeforeEnemyAttacks.Clear();
    if (run) run->ClearQueue();
}

void Battleground::SaveVictory() {
    // The qualifier is needed, as the plain name would mean this method. Levels outside a chapter
    // have no progress to save.
    if (level && level->chapter) quib::SaveVictory(*level);
}

void Battleground::CompleteLevel(const LoadSettings* loadSettings) {
    LevelCompletion completion;
    if (loadSettings) completion.loadSettings = *loadSettings;
    Complete(std::move(completion));
}

void Battleground::EndChapter() {
    // If the victory can't be claimed, the level isn't completed and the chapter isn't saved.
    if (!ClaimVictory()) return;
    Complete({.endsChapter = true});
    if (level && level->chapter) SaveChapterEnd(*level->chapter);
}

void Battleground::Complete(LevelCompletion completion) {
    LogInfo("Battleground: Ended level {0}", level ? level->blueprint.path : "without a name");
    hasCompletedLevel = true;
    Raise(OnVictory, "OnVictory");
    // Done here although PhaseLevelEnd sets the same phase, because that clears hasCompletedLevel
    // first. This way the phase listeners still see the victory.
    SetCurrentPhase(Phase::LevelEnd);
    PhaseLevelEnd(QuibAnalytics::LevelEnd::EndType::Completion, "");
    // Started after PhaseLevelEnd, which empties the run's queue.
    if (run) run->Start(CompleteLevelAndContinue(run, std::move(completion)));
}

// The phases.

void Battleground::StartPhaseCoroutine(Phase phase, Routine work) {
    SetCurrentPhase(phase);
    // If a listener has moved on to another phase, `work` is dropped without having started.
    if (CurrentPhase() == phase && run) run->Start(std::move(work), phaseRoutine);
}

void Battleground::PhasePlayerPlanification() {
    isInputLocked = false;
    // Saved before listeners hear of the phase. EndPlayerMovement puts it back, so random numbers
    // drawn during planning don't affect the outcome.
    turnRandomState = World::Current().random;
    SetCurrentPhase(Phase::PlayerPlanification);
    if (CurrentPhase() != Phase::PlayerPlanification) return;
    heroes.ChooseAndMarkAttacks(nullptr);
    EnemyProximityDetectionModule::UpdateEnemiesToAlert();
}

void Battleground::EndPlayerMovement(bool disableAttacks) {
    // The phase changes below, so a second call in the same turn does nothing.
    if (CurrentPhase() != Phase::PlayerPlanification || !run) return;
    auto setDisabled = [&](ActionPatternMask patterns) {
        for (const Ref<PlayerElement>& hero : heroes.All())
            if (hero) hero->DisableAttacks(*this, patterns);
    };
    for (const Ref<PlayerElement>& hero : heroes.All())
        if (hero) hero->plan.Stop();
    // Things may have changed since the attacks were chosen, such as a trap that has noticed a plan.
    if (disableAttacks) setDisabled(ActionPatternMask::All);
    heroes.ChooseAndMarkAttacksAgain();
    // The ban holds just for the choice above. Left in place, it would carry over to later turns.
    if (disableAttacks) setDisabled(ActionPatternMask::None);
    // Stays locked until PhasePlayerPlanification opens the next planning phase.
    isInputLocked = true;
    World::Current().random = turnRandomState;  // the same plan always has the same result
    StartPhaseCoroutine(Phase::PlayerResolution, run->ResolvePlayers());
}

void Battleground::ComboTutoButtonClicked() {
    // Comes before the check of the phase, so an exit can be used outside planning as well.
    if (levelEnder.HasEnder()) return levelEnder.TriggerLevelEnd();
    if (CurrentPhase() != Phase::PlayerPlanification || !run) return;
    const DialogueReference dialogue = ExplanationOf(level.Get(), run->timesAsked++);
    if (dialogue.IsSet()) run->Start(Explain(dialogue));
}

/// A lesson that was interrupted comes back afterwards.
Routine Battleground::Explain(DialogueReference dialogue) {
    const DialoguePlayer* dialogues = DialoguePlayer::Main();
    // Noted before the explanation plays, as it may take the lesson's place.
    const DialogueReference lesson = dialogues ? dialogues->Invitation() : DialogueReference();
    co_await PlayDialogue(dialogue, DialoguePlayer::Skip::Allowed);
    if (lesson.IsSet() && Battle().CurrentPhase() == Phase::PlayerPlanification)
        co_await PlayDialogue(lesson, DialoguePlayer::Skip::Allowed);
}

int Battleground::QueueCoroutine(Routine routine, Priority priority) {
    if (!Check(run && run->CanRun(), "Only a running level has a queue")) return 0;
    // The number is what CancelQueuedCoroutine takes. During planning the routine starts at once
    // instead, and the 0 below means that there is nothing to cancel.
    if (CurrentPhase() != Phase::PlayerPlanification) return run->Queue(std::move(routine), priority);
    run->Start(std::move(routine));
    return 0;
}

}  // namespace quib
