#pragma once

#include <vector>

#include "battle/flow/LevelRun.h"
#include "battle/flow/display/ActiveElements.h"
#include "battle/flow/display/LevelEnder.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/view/GridMarks.h"
#include "engine/basics/Random.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "game/analytics/QuibAnalytics.h"
#include "game/flow/BattleMode.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

class AchievementManager;
class BattleChapter;
class BattleCommander;
class BattleLevel;
class LevelStatistics;
struct LevelCompletion;

/// The battle mode: loads, starts and ends levels, and knows who and what belongs to the current one. What
/// happens in a level is up to its LevelRun.
///
/// Elements on the grid use Battle(), which returns the GridBattle part of this. Code built on top of the
/// grid uses `Battleground::Current()`.
class Battleground : public Component, public HeroBattle, public BattleMode {
public:
    static constexpr int order = -20;  // early, since the elements of its level need it when they are enabled

    /// Null outside of battles.
    static Battleground* Main();
    static Battleground& Current();
    /// Receives what was achieved in the battle. Null while a level is only tried out: that doesn't count.
    static AchievementManager* Achievements();

    // Loading and starting.

    Routine Load() override { return {}; }
    Routine Unload() override;
    /// Empty, with a message, if the level can't be played now.
    RoutineHandle LoadLevel(BattleLevel& newLevel, const LoadSettings* settings = nullptr,
                            bool stopMusic = true) override;
    RoutineHandle LoadLevel(BattleChapter& chapter, int levelIndex);
    RoutineHandle StartChapter(BattleChapter& chapter) { return LoadLevel(chapter, 0); }
    /// For a level whose scenes are already loaded.
    void StartLevel(BattleLevel& newLevel);
    /// Also for a grid that is tried out by itself, without a BattleLevel.
    void StartLevel(Grid& newGrid);

    // The current level.

    BattleLevel* Level() const { return level.Get(); }
    /// The level that was loaded before.
    BattleLevel* LastLevel() const { return lastLevel.Get(); }
    Grid* CurrentGrid() const override { return grid.Get(); }
    LevelRun* Run() const { return run.Get(); }
    LevelStatistics* Statistics() const { return statistics.Get(); }
    BattleCommander* Commander() const { return commander.Get(); }
    HeroSelection* Selection() const override;
    CellElement* Boss() const { return boss.Get(); }
    bool IsCutsceneLevel() const { return isCutsceneLevel; }
    /// Only true while listeners are told about a victory.
    bool HasCompletedLevel() const { return hasCompletedLevel; }
    bool CanReturnToSpaceship() const override;

    /// Whether any enemies are left that have to be beaten.
    bool AnyEnemiesLeft(bool ignoreMinions, bool ignoreSpawners) const;
    static bool ElementCountsAsEnemy(const CellElement& element, bool ignoreMinions,
                                     bool ignoreInvisibleSpawners, bool ignoreRequiredToWin);

    // Shown by the displays, but set by others.

    ActiveElements activeElements;
    LevelEnder levelEnder;

    // The end of a level.

    void CompleteLevel(const LoadSettings* loadSettings = nullptr) override;
    /// Also completes the rest of the chapter.
    void EndChapter();
    /// What all ends of a level have in common. For code that has claimed the end.
    void PhaseLevelEnd(QuibAnalytics::LevelEnd::EndType type, const std::string& killedBy);

    // The phases.

    /// Changes the phase and starts its routine, unless a listener has changed the phase again.
    void StartPhaseCoroutine(Phase phase, Routine work);
    void PhasePlayerPlanification();
    /// The player has finished planning. With `disableAttacks` the heroes walk without attacking.
    void EndPlayerMovement(bool disableAttacks = false);

    int QueueCoroutine(Routine routine, Priority priority = Priority::Normal) override;
    bool CancelQueuedCoroutine(int number) override { return run && run->CancelQueued(number); }
    bool HasEnemyTurnElements() const { return !enemyTurnElements.empty(); }
    std::vector<Ref<CellElement>> TakeEnemyTurnElements() { return std::exchange(enemyTurnElements, {}); }

    /// The player wants to hear the explanation of the level again. If he can end the level at an exit, the
    /// same button does that instead.
    void ComboTutoButtonClicked();

    /// Whether the player's input is ignored for now.
    bool IsInputLocked() const { return isInputLocked; }
    /// Asks the camera to show these monsters: when their turn begins, and again when they have planned.
    Multicast<std::vector<Ref<CellElement>>> OnEnemiesShouldBeSeen;

    GridMarks markTemplates;     // for levels that have none
    Ref<SoundDef> bossEndBreak;  // for the defeat of a boss

    // In seconds. Just long enough to notice that the other side's turn begins.
    float waitBetweenPlayerTurns = 0.1f;
    float waitAfterPlayerTurn = 0.1f;
    float waitBeforeEnemyTurn = 0.25f;
    float waitAfterEnemyTurn = 0.15f;
    float monsterMoveStaggering = 0.1f;
    float monsterGroupedStaggering = 0.01f;
    float waitBeforeLevelEnd = 0.5f;

protected:
    void OnEnabled() override;

private:
    static Routine Explain(DialogueReference dialogue);
    void SetLevel(BattleLevel& value);
    void SaveVictory();
    void Complete(LevelCompletion completion);
    Routine LoadScenes(LoadSettings settings);
    void LeaveLevel();

    Ref<BattleLevel> level, lastLevel;
    Ref<Grid> grid;
    Ref<LevelRun> run;
    Ref<LevelStatistics> statistics;
    Ref<BattleCommander> commander;
    Ref<CellElement> boss;
    float levelStartTime = 0;
    bool isCutsceneLevel = false;
    bool isLevelRunning = false;  // and its end hasn't been reported yet
    bool hasCompletedLevel = false;
    bool isInputLocked = false;
    Random turnRandomState;  // the random state at the start of the planning phase

    BOOST_DESCRIBE_CLASS(Battleground, (Component),
                         (waitBetweenPlayerTurns, waitAfterPlayerTurn, waitBeforeEnemyTurn,
                          waitAfterEnemyTurn, monsterMoveStaggering, monsterGroupedStaggering,
                          waitBeforeLevelEnd, markTemplates, bossEndBreak),
                         (), ())
};

}  // namespace quib
