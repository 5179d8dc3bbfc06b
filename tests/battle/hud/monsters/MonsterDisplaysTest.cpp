#include <glm/geometric.hpp>

#include "battle/elements/hazards/SpaceMineElement.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/hud/BattleInterfaceTest.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/monsters/HitpointsBars.h"
#include "battle/hud/monsters/UISpaceMineCountdown.h"
#include "engine/data/Assets.h"
#include "engine/objects/Copy.h"
#include "engine/ui/UiText.h"

namespace quib {
namespace {

using MonsterDisplaysTest = BattleInterfaceTest;

TEST_F(MonsterDisplaysTest, OnlyInjuredMonstersHaveABar) {
    battle.Owner().Add<HitpointsBars>([](HitpointsBars& bars) {
        bars.bar = Assets::Get<Object>("interface/hitpoints-bar.json");
        bars.forAll = false;
    });
    auto& monster = Object::Create("Monster", &grid->Owner()).Add<CellElement>([](CellElement& element) {
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
    });
    At({4, 4}).AddElement(monster);
    const Object* bar = monster.Owner().Find("Hitpoints/Bar");
    ASSERT_TRUE(bar);
    EXPECT_FALSE(bar->IsActive());
    LifeBuffConfig strength;
    strength.hitpoints = 10;
    ElementBuff* more = strength.AddBuff(monster);
    EXPECT_FALSE(bar->IsActive()) << "it has only grown stronger";
    more->Expire();
    RunFrames(1);
    monster.Hitpoints()->Container().Damage({.damage = 4});
    EXPECT_TRUE(bar->IsActive());

    ShieldBuffConfig shield;
    shield.hitpoints = shield.maxHitpoints = 8;
    shield.AddBuff(monster);
    RunFrames(1);
    EXPECT_TRUE(bar->IsActive()) << "it is still hurt below its shield";
    EXPECT_TRUE(bar->Find("Shield")->IsActive());
    monster.Hitpoints()->Container().Damage({.damage = 4});
    RunSeconds(0.3);
    EXPECT_FLOAT_EQ(bar->Find("Shield")->transform.LocalScale().x, 0.4f);
    EXPECT_FLOAT_EQ(bar->Find("Filling")->transform.LocalScale().x, 0.6f) << "it has held the blow";
    monster.Hitpoints()->Container().Heal(10);
    RunFrames(1);
    EXPECT_TRUE(bar->IsActive()) << "it has been hurt once";
    auto& shielded = Object::Create("Shielded", &grid->Owner()).Add<CellElement>([](CellElement& element) {
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
    });
    At({3, 4}).AddElement(shielded);
    shield.AddBuff(shielded);
    const Object* other = shielded.Owner().Find("Hitpoints/Bar");
    RunFrames(1);
    EXPECT_FALSE(other->IsActive()) << "nobody has touched its shield";
    shielded.Hitpoints()->Container().Damage({.damage = 1});
    RunFrames(1);
    EXPECT_TRUE(other->IsActive());
    PlayerElement& hero = PlaceHero("Late", {5, 5}, guestProfile, {});
    EXPECT_FALSE(hero.Owner().Find("Hitpoints"));
}

TEST_F(MonsterDisplaysTest, ABarIsFullerOnceStrengthThatWasLentIsGone) {
    battle.Owner().Add<HitpointsBars>(
        [](HitpointsBars& bars) { bars.bar = Assets::Get<Object>("interface/hitpoints-bar.json"); });
    auto& monster = Object::Create("Monster", &grid->Owner()).Add<CellElement>([](CellElement& element) {
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
    });
    At({4, 4}).AddElement(monster);
    LifeBuffConfig strength;
    strength.hitpoints = 10;
    ElementBuff* more = strength.AddBuff(monster);
    monster.ReceiveAttack({.damage = 12});
    RunSeconds(0.3);
    const Transform& filling = monster.Owner().Find("Hitpoints/Bar/Filling")->transform;
    EXPECT_FLOAT_EQ(filling.LocalScale().x, 0.4f);
    more->Expire();
    RunSeconds(0.3);
    EXPECT_FLOAT_EQ(filling.LocalScale().x, 0.8f);
}

TEST_F(MonsterDisplaysTest, HitpointsThatAPlanWillTakeBlink) {
    battle.Owner().Add<Foresight>();
    battle.Owner().Add<HitpointsBars>(
        [](HitpointsBars& bars) { bars.bar = Assets::Get<Object>("interface/hitpoints-bar.json"); });
    hit.damage = 50;
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    auto& monster = Object::Create("Monster", &grid->Owner()).Add<MovingElement>([](MovingElement& element) {
        element.weight = WeightClass::Light;
        element.blocking = Blocking::Target;
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 100; });
    });
    At({2, 4}).AddElement(monster);
    const Object* bar = monster.Owner().Find("Hitpoints/Bar");
    RunFrames(2);
    EXPECT_FALSE(bar->IsActive());
    Plan(*quib, {{0, 1}});
    RunSeconds(0.3);
    EXPECT_TRUE(bar->IsActive());
    EXPECT_TRUE(bar->Find("Going")->IsActive());
    EXPECT_FLOAT_EQ(bar->Find("Filling")->transform.LocalScale().x, 0.5f);
    Plan(*guest, {{0, -1}, {0, -1}, {-1, 0}});
    RunFrames(3);
    EXPECT_EQ(PlannedDamage(monster), 50) << "he doesn't reach it";
    monster.Hitpoints()->Container().Damage({.damage = 60});
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    RunSeconds(0.3);
    EXPECT_EQ(PlannedDamage(monster), 40) << "all that it has left";
    EXPECT_FLOAT_EQ(bar->Find("Going")->transform.LocalScale().x, 0.4f);
    EXPECT_EQ(bar->Find("Filling")->transform.LocalScale().x, 0);
    Press("Take back");
    Press("Take back");
    RunSeconds(0.3);
    EXPECT_FALSE(bar->Find("Going")->IsActive());
    EXPECT_FLOAT_EQ(bar->Find("Filling")->transform.LocalScale().x, 0.4f);
    hit.damage = 39;
    monster.Hitpoints()->Container().Heal(1);
    Plan(*quib, {{0, 1}});
    RunSeconds(0.3);
    EXPECT_GT(bar->Find("Filling")->transform.LocalScale().x, 0.1f)
        << "it will survive, so that must be seen";
}

TEST_F(MonsterDisplaysTest, AClockCountsUntilTheMineGoesOff) {
    const Object& clock = Part("Mine/Clock");
    const auto& number = *clock.Find("Face/Number")->Get<UiText>();
    EXPECT_FALSE(clock.IsActive());
    auto& mine = Object::Create("Mine", &grid->Owner()).Add<SpaceMineElement>([](SpaceMineElement& mine) {
        mine.turnsToExplosion = 3;
        mine.chargeTurns = 1;
    });
    At({7, 7}).AddElement(mine);
    RunSeconds(2);
    EXPECT_TRUE(clock.IsActive());
    EXPECT_EQ(number.Text(), "3");
    EndTurn();
    EXPECT_EQ(number.Text(), "2");
    EXPECT_FALSE(clock.Find("Alarm")->IsActive());
    auto& camera = Object::Create("Rig").Add<CameraMovementManagerXZ>();
    TakeErrors();  // the camera has no keys in this test
    Part("Mine").GetInChildren<UISpaceMineCountdown>()->OnPointerClick({});
    RunSeconds(2);
    const glm::vec3 place = mine.Owner().transform.WorldPosition();
    EXPECT_LT(glm::distance(camera.Place(), {place.x, place.z}), 1) << "it shows where the mine lies";
    EndTurn();
    EXPECT_EQ(number.Text(), "1");
    EXPECT_TRUE(clock.Find("Alarm")->IsActive());
    EndTurn();
    RunSeconds(1);
    EXPECT_FALSE(clock.IsActive()) << "it has gone off";
}

TEST_F(MonsterDisplaysTest, TentaclesReachInWhileItIsTheTurnOfTheirBoss) {
    const Object& tentacles = Copy(*Assets::Get<Object>("interface/tentacles.json"), display->Parent());
    const Object& left = *tentacles.Find("Left");
    auto isSeenInMonstersTurn = [&] {
        bool isSeen = false;
        battle.EndPlayerMovement();
        for (int i = 0; i < 1000 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i) {
            RunFrames(1);
            isSeen |= left.IsActive();
        }
        RunSeconds(0.5);
        EXPECT_FALSE(left.IsActive());
        return isSeen;
    };
    EXPECT_FALSE(isSeenInMonstersTurn()) << "nobody is there whose they are";
    auto& boss = Object::Create("Grimthorn", &grid->Owner()).Add<BossElement>();
    At({5, 5}).AddElement(boss);
    battle.StartLevel(*grid);
    RunSeconds(4);
    EXPECT_TRUE(isSeenInMonstersTurn());
}

}  // namespace
}  // namespace quib
