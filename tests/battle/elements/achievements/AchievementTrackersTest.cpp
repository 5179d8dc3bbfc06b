#include "battle/elements/achievements/AchievementTrackers.h"

#include "battle/elements/hazards/TrapElement.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/spawners/EggElement.h"
#include "battle/flow/HeroTest.h"
#include "battle/flow/LevelStatistics.h"
#include "game/achievements/AchievementManager.h"
#include "game/platform/Achievements.h"
#include "game/platform/Platformer.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

class AchievementTrackersTest : public HeroTest {
protected:
    struct Store : Tracked, AchievementsBackend {
        std::string Identifier() const override { return "Store"; }
        std::shared_ptr<PlatformTask> Load() override { return PlatformTask::Done(); }
        void Achieved(const std::string& id) override { heard += id + "\n"; }
        void Achieved(const std::string& id, int, int) override { steps += id + " "; }
        std::string heard, steps;
    };
    AchievementTrackersTest() {
        Platformer::Current().UseService<Achievements>();
        Platformer::Current().RegisterBackend(store);
        Make<AchievementManager>();
    }

    template <class T>
    T& Track(const AchievementId& id) {
        auto& tracker = Object::Create("tracker", &grid->Owner()).Add<T>([&](T& one) {
            one.achievementId = id.identifier;
        });
        At({0, 0}).AddElement(tracker);
        return tracker;
    }

    Store store;
};
using Manager = AchievementManager;

TEST_F(AchievementTrackersTest, OnlyAWonLevelCounts) {
    auto& twice = Track<AchievementTriggerReceivedElement>(Manager::AID_LEVEL_VORN_8_ALL_DOORS);
    twice.signalLimit = 2;
    auto& never = Track<AchievementNoTriggerReceivedElement>(Manager::AID_LEVEL_VORN_8_NO_DOORS);
    auto& alive = Track<AchievementNoDeathReceivedElement>(Manager::AID_LEVEL_SPY_9_NO_PORTALS_MINES);
    Track<AchievementNoEnemiesDeadElement>(Manager::AID_LEVEL_GHOST_8_NO_KILL);
    Track<AchievementDistanceZendriPlayerReachedElement>(Manager::AID_LEVEL_HELL_7_END_SOLO);
    battle.Statistics()->enemyKilled = true;
    battle.Statistics()->distanceBetweenPlayersWhenZendriReached = 10;

    TriggerSignal how{{}, true};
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
    battle.StartLevel(*grid);
    battle.SetCurrentPhase(Phase::LevelEnd);
    EXPECT_EQ(store.heard, all) << "it was lost, or left";
}

TEST_F(AchievementTrackersTest, MonstersThatDieAreCountedWhoeverDidIt) {
    SaveKeeper::Current().Reset();
    auto kill = [&](CellElement& element, CellElement* killer = nullptr) {
        store.steps.clear();
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 5; });
        element.Owner().SetActive(false);
        element.Owner().SetActive(true);
        At({0, 0}).AddElement(element);
        element.ReceiveAttack({.damage = 2});
        EXPECT_EQ(store.steps, "");
        element.ReceiveAttack({.damage = 3, .origin = killer});
        return store.steps;
    };
    EXPECT_EQ(kill(Place<EnemyElement>({0, 0})), "aid_kill_100 aid_kill_500 aid_kill_1000 ");
    EXPECT_EQ(kill(Place<EggElement>({0, 0})), "aid_kill_100 aid_kill_500 aid_kill_1000 ");
    EXPECT_EQ(kill(Place<DyingElement>({0, 0})), "") << "a crate";
    auto& trap = Place<TrapElement>({1, 0});
    EXPECT_EQ(kill(Place<EnemyElement>({0, 0}), &trap), "aid_kill_100 aid_kill_500 aid_kill_1000 ");
    trap.isLava = true;
    EXPECT_EQ(kill(Place<EnemyElement>({0, 0}), &trap),
              "aid_kill_100 aid_kill_500 aid_kill_1000 aid_push_20_lava ");
}

TEST_F(AchievementTrackersTest, AMisspeltOneSaysSo) {
    Place<AchievementNoEnemiesDeadElement>({0, 0});
    EXPECT_EQ(TakeErrors(), "AchievementElement: Invalid achievement identifier 'TOCHANGE'\n");
}

}  // namespace
}  // namespace quib
