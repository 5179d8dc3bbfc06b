/*
 * Checks which achievements reach the store when levels are won, monsters die, puddles and
 * illusions are cleared, or quests and chests are completed. WithStore adds the store and the
 * manager to a battle fixture. The store keeps two texts: "heard" has a line for each unlocked
 * achievement, and "steps" has the names of counted ones, each followed by a space. Trackers are
 * placed on the grid and fed with signals, and they decide at EndLevel, so a test has to send its
 * signals before that.
 */
#include "battle/elements/achievements/AchievementTrackers.h"

#include "battle/SkirmishTest.h"
#include "battle/elements/hazards/TrapElement.h"
#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/props/ChestElement.h"
#include "battle/elements/switches/InvisibleSwitchElement.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/glitches/GlitchElement.h"
#include "battle/enemies/goo/GooElement.h"
#include "battle/enemies/spawners/EggElement.h"
#include "battle/flow/HeroTest.h"
#include "battle/flow/LevelStatistics.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/SharedHitpointsModule.h"
#include "game/achievements/AchievementManager.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/UnlockableItem.h"
#include "game/platform/AchievementStore.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

/// A battle whose achievements go to a store.
template <class BattleTest>
class WithStore : public BattleTest {
protected:
    WithStore() {
        Platformer::Current().UseService<Achievements>();
        Platformer::Current().RegisterBackend(store);
        // The base class depends on a template parameter, so "this->template" is needed for the
        // compiler to find Make and read it as a template.
        this->template Make<AchievementManager>();
        // The save is shared, so progress from earlier tests has to go before anything is counted.
        SaveKeeper::Current().Reset();
    }

    AchievementStore store;
};

class AchievementTrackersTest : public WithStore<HeroTest> {
protected:
    template <class T>
    T& Track(const AchievementId& id) {
        // The identifier is set within the function given to Add, because the element checks it
        // while it is being added and logs an error if it doesn't fit.
        auto& tracker = Object::Create("tracker", &grid->Owner()).Add<T>([&](T& one) {
            one.achievementId = id.identifier;
        });
        At({0, 0}).AddElement(tracker);
        return tracker;
    }
};
using Manager = AchievementManager;

TEST_F(AchievementTrackersTest, OnlyAWonLevelCounts) {
    auto& twice = Track<AchievementTriggerReceivedElement>(Manager::AID_LEVEL_VORN_8_ALL_DOORS);
    // The tracker gets three signals below. The initial one doesn't count, so "on" and "off" make
    // up the two it needs.
    twice.signalLimit = 2;
    auto& never = Track<AchievementNoTriggerReceivedElement>(Manager::AID_LEVEL_VORN_8_NO_DOORS);
    auto& alive = Track<AchievementNoDeathReceivedElement>(Manager::AID_LEVEL_SPY_9_NO_PORTALS_MINES);
    Track<AchievementNoEnemiesDeadElement>(Manager::AID_LEVEL_GHOST_8_NO_KILL);
    Track<AchievementDistanceZendriPlayerReachedElement>(Manager::AID_LEVEL_HELL_7_END_SOLO);
    // The statistics are set by hand: a kill spoils the achievement for killing nobody, and a
    // distance of 10 is enough for the one about reaching the end alone.
    battle.Statistics()->enemyKilledThisLevel = true;
    battle.Statistics()->distanceBetweenPlayersWhenZendriReached = 10;

    TriggerSignal how{{}, true};
    // An initial signal tells the state at the start and is no deed of the player, so "never"
    // still earns its achievement after receiving one.
    how.initial = true;
    twice.Receive(how);
    never.Receive(how);
    TriggerSignal on{{}, true}, off{{}, false};
    twice.Receive(on);
    twice.Receive(off);
    DeathSignal death;
    alive.Receive(death);

    battle.EndLevel();
    const std::string all =
        "aid_level_vorn_8_all_doors\naid_level_vorn_8_no_doors\naid_level_hell_7_end_solo\n";
    EXPECT_EQ(store.heard, all);
    // The second level reaches its last phase without EndLevel, as when it is lost or left, and
    // must add nothing to the list.
    battle.StartLevel(*grid);
    battle.SetCurrentPhase(Phase::LevelEnd);
    EXPECT_EQ(store.heard, all) << "it was lost, or left";
}

/// Some switches only change when the phase ends, and the victory ends it.
TEST_F(AchievementTrackersTest, TheStepsOfTheWinningTurnCount) {
    auto& never = Track<AchievementNoTriggerReceivedElement>(Manager::AID_LEVEL_SLIME_7_LEFT_SIDE);
    auto& right = Object::Create("switch", &grid->Owner()).Add<InvisibleSwitchElement>([](auto& right) {
        right.playerTriggered = right.triggerAtEndOfPhase = true;
    });
    At({2, 3}).AddElement(right);
    Signals::ConnectSignal<TriggerSignal>(right, never);
    // Quib steps on the switch after the movement has ended, so the switch has not reacted when
    // EndLevel is called. Its signal has to reach the tracker before the tracker decides, and then
    // nothing is unlocked.
    battle.EndPlayerMovement();
    At({2, 3}).AddElement(*quib);
    battle.EndLevel();
    EXPECT_EQ(store.heard, "");
}

TEST_F(AchievementTrackersTest, KilledMonstersCountWhoeverKilledThem) {
    // Gives the element 5 hitpoints and strikes twice: 2 damage leaves 3 and must not count, the
    // next 3 kill. The steps are cleared first, so the result belongs to this kill alone.
    auto kill = [&](CellElement& element, CellElement* killer = nullptr) {
        store.steps.clear();
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 5; });
        // The hitpoints are added after the element was placed, so the object is switched off and
        // on to start over with them, and is then put into its cell again.
        element.Owner().SetActive(false);
        element.Owner().SetActive(true);
        At({0, 0}).AddElement(element);
        element.ReceiveAttack({.damage = 2});
        EXPECT_EQ(store.steps, "");
        element.ReceiveAttack({.damage = 3, .damageType = DamageType::FriendlyFire, .origin = killer});
        return store.steps;
    };
    EXPECT_EQ(kill(Place<EnemyElement>({0, 0})), "aid_kill_100 aid_kill_500 aid_kill_1000 ");
    EXPECT_EQ(kill(Place<EggElement>({0, 0})), "aid_kill_100 aid_kill_500 aid_kill_1000 ");
    EXPECT_EQ(kill(Place<DyingElement>({0, 0})), "") << "a crate";
    // A kill by another monster counts as usual and also as a team kill.
    EXPECT_EQ(kill(Place<EnemyElement>({0, 0}), &Place<EnemyElement>({7, 0})),
              "aid_kill_100 aid_kill_500 aid_kill_1000 aid_teamkill_100 ");
    auto& trap = Place<TrapElement>({1, 0});
    EXPECT_EQ(kill(Place<EnemyElement>({0, 0}), &trap), "aid_kill_100 aid_kill_500 aid_kill_1000 ");
    // Nothing but the name of the trap's object changes here, so it is the name that makes the
    // kill count for lava.
    trap.Owner().SetName("Old Lava_Trap");
    EXPECT_EQ(kill(Place<EnemyElement>({0, 0}), &trap),
              "aid_kill_100 aid_kill_500 aid_kill_1000 aid_push_20_lava ");
}

TEST_F(AchievementTrackersTest, ABlowCountsForAllWhoShareTheirHitpoints) {
    auto place = [&](glm::ivec2 coords) -> EnemyElement& {
        auto& monster = Object::Create("monster", &grid->Owner()).Add<EnemyElement>([](EnemyElement& one) {
            one.Owner().Add<SharedHitpointsModule>([](SharedHitpointsModule& module) {
                // Both monsters name the same group, so 5 damage to one of them kills the two, and
                // the three kill counters advance twice.
                module.hitpointsGroup = "wool";
                module.hitpoints = module.maxHitpoints = 5;
            });
        });
        At(coords).AddElement(monster);
        return monster;
    };
    place({0, 0});
    EnemyElement& struck = place({7, 0});
    {
        // The lock is released at the end of this block, so the steps are checked after it.
        const DeathLock::Hold lock;
        struck.ReceiveAttack({.damage = 5});
    }
    EXPECT_EQ(store.steps,
              "aid_kill_100 aid_kill_500 aid_kill_1000 aid_kill_100 aid_kill_500 aid_kill_1000 ");
}

TEST_F(AchievementTrackersTest, PuddlesAndIllusionsAreCounted) {
    auto strike = [&](CellElement& element, DamageType how, const Ref<PlayerElement>& attacker) {
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 1; });
        element.Owner().SetActive(false);
        element.Owner().SetActive(true);
        At({0, 0}).AddElement(element);
        element.ReceiveAttack({.damage = 1, .damageType = how, .origin = attacker});
        // The steps are read two frames after the blow, and the exchange empties them for the next
        // strike.
        RunFrames(2);
        return std::exchange(store.steps, "");
    };
    EXPECT_EQ(strike(Place<GooElement>({0, 0}), DamageType::Clean, quib), "aid_clean_100_goo ");
    // Regular damage doesn't remove the puddle, and cleaning without an attacker is nobody's
    // merit. Both the kind of damage and the player have to fit.
    EXPECT_EQ(strike(Place<GooElement>({0, 0}), DamageType::Regular, quib), "") << "it stays";
    EXPECT_EQ(strike(Place<GooElement>({0, 0}), DamageType::Clean, nullptr), "") << "nobody wiped it off";
    EXPECT_EQ(strike(Place<GlitchElement>({1, 0}), DamageType::CleanGlitch, quib),
              "aid_reveal_100_illusions ");
}

/// The only level of a game, with a chest and two side quests.
class LevelAchievementsTest : public WithStore<SkirmishTest> {
protected:
    void SetUp() override {
        // The first row is the upper one, y = 1, so the monster "c" stands at (11, 1).
        Play({"Q...V......c", "............"});
        tune.identifier = "ost_01";
        level.identifier = "1";
        level.blueprint.path = "level.json";
        level.chapter = &chapter;
        level.chestItem = &tune;
        level.objectives = {"Seek", "Hide"};
        chapter.levels = {&level};
        settings.chapters = {&chapter};
        Catalog::Current().Open(&settings, GameMode::Retail);
    }
    // The chapter gets its name before the level starts. What the start itself unlocks is dropped,
    // so HasHeard tells about the time after Begin.
    void Begin(const char* chapterName) {
        chapter.identifier = chapterName;
        battle.StartLevel(level);
        RunToDecision();
        store.heard.clear();
    }
    bool HasHeard(const AchievementId& id) const {
        return store.heard.find(id.identifier) != std::string::npos;
    }

    UnlockableItem tune;
    BattleLevel level;
    BattleChapter chapter;
    GameSettings settings;
};

TEST_F(LevelAchievementsTest, AVictoryWithoutAKillIsAnAchievement) {
    // Of the three rounds only the second earns the achievement: the tutorial is excluded, and in
    // the last round a monster has died.
    for (const auto& [chapter, kills] : {std::pair("Tutorial", false), {"Vorn", false}, {"Vorn", true}}) {
        Begin(chapter);
        if (kills) ElementAt({11, 1})->ReceiveAttack({.damage = 100});
        battle.EndLevel();
        // The chapter is a plain character pointer, so one side becomes a std::string to compare
        // the text and not the addresses.
        EXPECT_EQ(HasHeard(Manager::AID_LEVEL_NO_KILL), chapter != std::string("Tutorial") && !kills)
            << chapter << kills;
    }
}

TEST_F(LevelAchievementsTest, TheLastQuestAndTheLastChestAreAchievements) {
    GameSave& save = *SaveKeeper::Current().Save();
    auto& seek = Object::Create("quest", &grid->Owner()).Add<ObjectiveElement>([](ObjectiveElement& seek) {
        seek.identifier = "Seek";
        seek.allConnectedTriggers = false;
    });
    At({8, 0}).AddElement(seek);
    auto& chest = Object::Create("chest", &grid->Owner()).Add<ChestElement>();
    At({9, 0}).AddElement(chest);
    for (const bool isLast : {false, true}) {
        SCOPED_TRACE(isLast);
        // Takes the chest's item out of the save, because the first round has already collected
        // it. In the last round all the others are given, so opening this chest completes the set.
        save.CollectItem("ost_01", false);
        for (const std::string_view item : Manager::CHESTS)
            if (isLast && item != "ost_01") save.CollectItem(std::string(item));
        // "Hide" is the other one of the level's two quests. If it is already cleared, reaching
        // "Seek" below completes them.
        save.ClearObjective(level, "Hide", isLast);
        Begin("Tutorial");
        chest.ReceiveAttack({.damage = 1, .attacker = battle.QuibPlayer()});
        EndTurn();
        EXPECT_EQ(HasHeard(Manager::AID_ALL_CHESTS), isLast);
        TriggerSignal signal{{.sender = battle.QuibPlayer()}, true};
        seek.Receive(signal);
        battle.EndLevel();
        EXPECT_EQ(HasHeard(Manager::AID_ALL_SUBQUESTS), isLast);
    }
}

TEST_F(AchievementTrackersTest, SignalsFromBeforeItWasSwitchedOffAreForgotten) {
    auto& alive = Track<AchievementNoDeathReceivedElement>(Manager::AID_LEVEL_SPY_9_NO_PORTALS_MINES);
    DeathSignal death;
    alive.Receive(death);
    // Switching the tracker off and on discards the death it has received. It is put into its cell
    // again before the level ends, and then it unlocks as if nobody had died.
    alive.SetEnabled(false);
    alive.SetEnabled(true);
    At({0, 0}).AddElement(alive);
    battle.EndLevel();
    EXPECT_EQ(store.heard, "aid_level_spy_9_no_portals_mines\n");
}

TEST_F(AchievementTrackersTest, AnUnknownAchievementIsLogged) {
    // Even "aid_kill_100" is refused, although the kills above count towards it: a tracker can't
    // unlock a counted achievement.
    for (const char* id : {"TOCHANGE", "", "aid_kill_100"}) {
        Object::Create("tracker").Add<AchievementNoEnemiesDeadElement>(
            [&](auto& tracker) { tracker.achievementId = id; });
        EXPECT_EQ(TakeErrors(),
                  "AchievementElement: Invalid achievement identifier '" + std::string(id) + "'\n");
    }
}

}  // namespace
}  // namespace quib
