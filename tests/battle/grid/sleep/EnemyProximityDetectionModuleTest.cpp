#include "battle/grid/sleep/EnemyProximityDetectionModule.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/buffs/FireBuff.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/sleep/AlertMark.h"

namespace quib {
namespace {

using EnemyProximityDetectionModuleTest = EngineTest;

using Sleeper = EnemyProximityDetectionModule;

struct TestMark : Component, AlertMark {
    void SetShouldBeVisible(bool value) override { isVisible = value; }
    bool isVisible = true;

    BOOST_DESCRIBE_CLASS(TestMark, (Component), (), (), ())
};
REGISTER_COMPONENT(TestMark)

class ProximityTest : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        hero = &Place<MovingElement>({0, 0});
        battle.quib = hero;
    }
    Sleeper& Sleep(glm::ivec2 coords, int detects, int wakes = 0, bool startsAwake = false) {
        auto& monster = Place<CellElement>(coords, [&](CellElement& element) {
            Object::Create("Above", &element.Owner()).Add<TestMark>();
            element.Owner().Add<Sleeper>([&](Sleeper& module) {
                module.gridDetectionDistance = detects;
                module.gridProximityActivationDistance = wakes;
                module.startsAwake = startsAwake;
            });
        });
        return *monster.Proximity();
    }
    /// One character for each monster: "!" if marked, "-" if not.
    std::string Marks(std::initializer_list<Sleeper*> sleepers) {
        std::string marks;
        for (Sleeper* sleeper : sleepers)
            marks += sleeper->Owner().GetInChildren<TestMark>()->isVisible ? '!' : '-';
        return marks;
    }

    MovingElement* hero = nullptr;
};

TEST_F(ProximityTest, AHeroIsNoticedWithinReachAndSight) {
    auto& sleeper = Sleep({3, 0}, 3);
    EXPECT_TRUE(sleeper.ShouldDetect(*hero));
    At({0, 1}).AddElement(*hero);
    EXPECT_FALSE(sleeper.ShouldDetect(*hero));

    At({0, 0}).AddElement(*hero);
    Place<CellElement>({1, 0}, [](CellElement& wall) { wall.blocking = Blocking::Sight; });
    EXPECT_FALSE(sleeper.ShouldDetect(*hero));
    sleeper.allSeeing = true;
    EXPECT_TRUE(sleeper.ShouldDetect(*hero));

    hero->SetIsVisible(false);
    EXPECT_EQ(Sleeper::MarkEnemiesInRange(*hero, 10), 0);
    sleeper.gridInvisibleDetectionDistance = 1;
    EXPECT_FALSE(sleeper.ShouldDetect(*hero));
    EXPECT_EQ(Sleeper::MarkEnemiesInRange(*hero, 10), 1);
}

TEST_F(ProximityTest, MonstersAwakeFromTheStartAreNotMarkedForWaking) {
    Sleeper &awake = Sleep({2, 0}, 2, 2, true), &asleep = Sleep({4, 0}, 2);
    EXPECT_TRUE(awake.IsAlerted());
    Sleeper::UpdateEnemiesToAlert();
    EXPECT_EQ(Marks({&awake, &asleep}), "--");
}

TEST_F(ProximityTest, MonstersWakeEachOtherAsFarAsEachCan) {
    Sleeper &first = Sleep({2, 0}, 2, 2), &second = Sleep({4, 0}, 2, 0), &third = Sleep({4, 2}, 2, 2);
    EXPECT_EQ(Marks({&first, &second, &third}), "---");
    Sleeper::UpdateEnemiesToAlert();
    EXPECT_EQ(Marks({&first, &second, &third}), "!!-");
    second.gridProximityActivationDistance = 2;
    Sleeper::UpdateEnemiesToAlert();
    EXPECT_EQ(Marks({&first, &second, &third}), "!!!");

    At({4, 0}).RemoveElement(*second.Element());
    second.Activate();
    EXPECT_FALSE(second.IsAlerted()) << "it isn't there";
    battle.SetCurrentPhase(Phase::PlayerResolution);
    EXPECT_TRUE(first.IsAlerted());
    EXPECT_FALSE(third.IsAlerted());
    Sleeper::UpdateEnemiesToAlert();
    EXPECT_EQ(Marks({&first, &third}), "--") << "monsters who are awake need no warning";
}

TEST_F(ProximityTest, MonstersOfTheLastLevelAreNotWoken) {
    Sleep({1, 0}, 5);
    Object& last = grid->Owner();
    Draw({"..."});
    EXPECT_EQ(Sleeper::AlertEnemiesInRange(Place<MovingElement>({0, 0}), 9), 0);
    EXPECT_FALSE(last.IsAlive());
}

/// For example, in the preview of dialogues.
TEST_F(EnemyProximityDetectionModuleTest, SleepersAndFireNeedNoBattle) {
    auto& monster = Object::Create("monster").Add<CellElement>([](CellElement& monster) {
        monster.Owner().Add<EnemyProximityDetectionModule>();
        monster.flammable = true;
    });
    FireBuff::Ignite(monster);
    EXPECT_TRUE(FireBuff::Of(monster));
}

}  // namespace
}  // namespace quib
