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

/// The battle mode: loads levels, starts and ends them, and knows who and what belongs to the one that is
/// going on. What happens in a level is up to its LevelRun.
///
/// Elements on the grid know it as Battle(); code that is built on top of it uses `Battleground::Current()`.
class Battleground : public Component, public HeroBattle, public BattleMode {
public:
    static constexpr int order = -20;  // the elements of its level ask for it while they are enabled

    /// None outside of battles.
    static Battleground* Main();
    static Battleground& Current();
    /// Where to report what somebody has achieved in the battle. None if it is only tried out: there it
    /// counts for nothing.
    static AchievementManager* Achievements();

    // Loading and starting.

    Routine Load() override { return {}; }
    Routine Unload() override;
    /// None, and a message, if it can't be played now.
    RoutineHandle LoadLevel(BattleLevel& newLevel, const LoadSettings* settings = nullptr,
                            bool stopMusic = true) override;
    RoutineHandle LoadLevel(BattleChapter& chapter, int levelIndex);
    /// For a level whose scenes are already there.
    void StartLevel(BattleLevel& newLevel);
    /// Also one that is tried out by itself, without a record of it.
    void StartLevel(Grid& newGrid);

    // The level that is going on.

    BattleLevel* Level() const { return level.Get(); }
    /// The one before the last change.
    BattleLevel* LastLevel() const { return lastLevel.Get(); }
    Grid* CurrentGrid() const override { return grid.Get(); }
    LevelRun* Run() const { return run.Get(); }
    LevelStatistics* Statistics() const { return statistics.Get(); }
    BattleCommander* Commander() const { return commander.Get(); }
    HeroSelection* Selection() const override;
    CellElement* Boss() const { return boss.Get(); }
    bool IsCutsceneLevel() const { return isCutsceneLevel; }
    /// Only while the end of a level that was won is being told.
    bool HasCompletedLevel() const { return hasCompletedLevel; }
    bool CanReturnToSpaceship() const override;

    /// Whether any enemy that has to be beaten is left.
    bool AnyEnemiesLeft(bool ignoreMinions, bool ignoreSpawners) const;
    static bool CountsAsEnemy(const CellElement& element, bool ignoreMinions, bool ignoreInvisibleSpawners,
                              bool ignoreRequiredToWin);

    // Shown by the displays, decided elsewhere.

    ActiveElements activeElements;
    LevelEnder levelEnder;

    // The end of a level.

    void CompleteLevel(const LoadSettings* loadSettings = nullptr) override;
    /// With all that is still to come in its chapter.
    void CompleteChapter();
    /// The part that all ends have in common. For the code that has claimed the end.
    void CloseLevel(QuibAnalytics::LevelEnd::EndType type, const std::string& killedBy);

    // The phases.

    /// Changes the phase and begins with its work, unless a listener has changed it again.
    void StartPhase(Phase phase, Routine work);
    void BeginPlanning();
    /// The player has decided. He may have to walk without attacking.
    void EndPlayerMovement(bool disableAttacks = false);

    int QueueCoroutine(Routine routine, Priority priority = Priority::Normal) override;
    bool CancelQueuedCoroutine(int number) override { return run && run->CancelQueued(number); }
    bool HasEnemyTurnElements() const { return !enemyTurnElements.empty(); }
    std::vector<Ref<CellElement>> TakeEnemyTurnElements() { return std::exchange(enemyTurnElements, {}); }

    /// The player wants to hear again how the heroes combine. If an exit waits for him, the same button means
    /// that.
    void ComboTutoButtonClicked();

    /// The player can't do anything now.
    bool IsInputLocked() const { return isInputLocked; }
    /// The monsters' turn begins, and again when they have decided: the camera should show them.
    Multicast<std::vector<Ref<CellElement>>> OnEnemiesShouldBeSeen;

    GridMarks markTemplates;     // for levels without any of their own
    Ref<SoundDef> bossEndBreak;  // a boss is beaten

    // Seconds. Just long enough to see that the other side's turn begins.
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
    bool isLevelRunning = false;  // and its end has not been reported
    bool hasCompletedLevel = false;
    bool isInputLocked = false;
    Random turnChance;  // as it was when the player began to plan

    BOOST_DESCRIBE_CLASS(Battleground, (Component),
                         (waitBetweenPlayerTurns, waitAfterPlayerTurn, waitBeforeEnemyTurn,
                          waitAfterEnemyTurn, monsterMoveStaggering, monsterGroupedStaggering,
                          waitBeforeLevelEnd, markTemplates, bossEndBreak),
                         (), ())
};

}  // namespace quib
