/*
 * Drives mines through whole turns and direct attacks, and checks when they wake, whom their blast
 * reaches and how it is foretold. Planned steps add up until ResetMovement takes them back; the
 * tests then end the turn and read the mine's state and the hitpoints lost. Quib starts on (2, 2),
 * which the distances to the mines rest on. The second fixture puts a monster between him and a
 * mine, to join pushes with blasts.
 */
#include "battle/elements/hazards/MineElement.h"

#include "battle/elements/objectives/ObjectiveKillsElements.h"
#include "battle/enemies/EnemyTest.h"
#include "battle/flow/effects/CE_Vorn_assist.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/sleep/AlertMark.h"
#include "engine/data/Describe.h"

namespace quib {

struct Sign : Component, AlertMark {
    void SetShouldBeVisible(bool value) override { isShown = value; }
    bool isShown = false;

    BOOST_DESCRIBE_CLASS(Sign, (Component), (), (), ())
};
REGISTER_COMPONENT(Sign)

namespace {

class MineElementTest : public EnemyTest {
protected:
    MineElement& PlaceMine(glm::ivec2 coords) {
        auto& mine = Object::Create("Mine", &grid->Owner()).Add<MineElement>([](MineElement& mine) {
            mine.activationDistance = 2;
            mine.explosionDistance = 1;
            mine.explosionDamage = 7;
            // Both checks share the flag that PlaceWall sets, so one wall stops the waking as well
            // as the blast.
            mine.activationBlocking = mine.explosionBlocking = Blocking::MassiveAttack;
            mine.deathExplosionDelay = mine.explosionDuration = 0.1f;
            mine.Owner().Add<Sign>();
            mine.Owner().Add<HitpointsModule>([](HitpointsModule& module) {
                module.hitpoints = module.maxHitpoints = 5;
                // The mine has to outlast its death by deathExplosionDelay, since its blast is
                // still to come.
                module.destroyOnDeath = false;
            });
        });
        At(coords).AddElement(mine);
        return mine;
    }
    void PlaceWall(glm::ivec2 coords) { Place<CellElement>(coords).blocking = Blocking::MassiveAttack; }
};

using State = MineElement::State;

TEST_F(MineElementTest, WakesAndFallsAsleepWithThePlanAndGoesOffATurnAfterAHeroHasStayed) {
    MineElement& mine = PlaceMine({5, 2});
    const auto& sign = *mine.Get<Sign>();
    Plan(*quib, {{1, 0}});
    EXPECT_EQ(mine.CurrentState(), State::Alerted);
    EXPECT_TRUE(sign.isShown);
    quib->ResetMovement();
    EXPECT_EQ(mine.CurrentState(), State::Sleeping);
    EXPECT_FALSE(sign.isShown);

    Plan(*quib, {{1, 0}, {1, 0}});
    EndTurn();
    EXPECT_EQ(mine.CurrentState(), State::Triggered);
    EXPECT_EQ(HitpointsLost(*quib), 0) << "he has a turn to get away";
    // The mine is gone after its blast, so it is followed through a Ref, which turns false then.
    // The plain reference must not be used after that.
    const Ref<MineElement> remembered = &mine;
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 7);
    EXPECT_FALSE(remembered);
}

TEST_F(MineElementTest, InvisibleHeroesDontWakeIt) {
    const MineElement& mine = PlaceMine({4, 2});
    InvisibilityBuffConfig().AddBuff(*quib);
    Plan(*quib, {{1, 0}});
    EndTurn();
    EXPECT_EQ(mine.CurrentState(), State::Sleeping);
}

TEST_F(MineElementTest, WallsHideHeroesFromItAndFromItsBlast) {
    MineElement& mine = PlaceMine({4, 2});
    PlaceWall({3, 2});
    Plan(*quib, {{0, 1}});
    // Back on (2, 2) he is two cells from the mine in a straight line, within activationDistance,
    // so it is the wall on (3, 2) that keeps it asleep.
    quib->ResetMovement();
    EXPECT_EQ(mine.CurrentState(), State::Sleeping);
    mine.ReceiveAttack({.damage = 1, .attacker = guest});
    EXPECT_EQ(mine.CurrentState(), State::Triggered) << "it was struck";
    // With a reach of 2 the blast would cover Quib too, were it not for the wall.
    mine.explosionDistance = 2;
    EnemyElement& near = PlaceMonster({4, 3}, [](EnemyElement& monster) { monster.stepsPerTurn = 0; });
    EndTurn();
    EXPECT_EQ(HitpointsLost(near), 7);
    EXPECT_EQ(HitpointsLost(*quib), 0);
}

// A blast deals 7 to a neighbouring mine with 5 hitpoints, so the row goes off one after the other
// from (3, 5) to (5, 5), and the last one hits the monster on (5, 4). The reactions handed over
// with the first attack must cover the whole chain.
TEST_F(MineElementTest, ItsAttackerWaitsForAllBlastsItSetsOff) {
    MineElement& first = PlaceMine({3, 5});
    PlaceMine({4, 5});
    const Ref<MineElement> last = &PlaceMine({5, 5});
    EnemyElement& monster = PlaceMonster({5, 4});
    AttackReactions reactions;
    first.ReceiveAttack({.damage = 9, .attacker = guest, .waitOnCoroutines = &reactions});
    EXPECT_EQ(HitpointsLost(monster), 0);
    const RoutineHandle wait = battle.Start(reactions.AttackerWaitCoroutine());
    // The limit of 200 frames turns a wait without end into a failed test.
    for (int i = 0; i < 200 && wait.IsRunning(); ++i)
        RunFrames(1);
    EXPECT_TRUE(wait.HasFinished());
    EXPECT_EQ(HitpointsLost(monster), 7);
    EXPECT_FALSE(last);
}

TEST_F(MineElementTest, AMineStruckSeveralTimesExplodesOnce) {
    MineElement& mine = PlaceMine({5, 5});
    EnemyElement& monster = PlaceMonster({5, 4});
    mine.ReceiveAttack({.damage = 1, .attacker = guest});
    // The first blow left 4 of 5 hitpoints and triggered it, this one kills it, and the next
    // strikes it when it is already dead. Two blasts would cost the monster 14.
    mine.ReceiveAttack({.damage = 9, .attacker = guest});
    mine.ReceiveAttack({.damage = 9, .attacker = guest});
    EndTurn();
    EXPECT_EQ(HitpointsLost(monster), 7);
}

/// Quib pushes a monster that stands between him and a mine.
class MineAndPushTest : public MineElementTest {
protected:
    void SetUp() override {
        MineElementTest::SetUp();
        battle.Owner().Add<Foresight>();
        grid->markTemplates.attackMarks = {{.minDamage = 1, .mark = &Object::Create("Mark")}};
        // Two cells take the monster from (2, 3) to the mine on (2, 5); with a distance of 1 it
        // stops on (2, 4).
        push.push = {{.weight = WeightClass::Medium, .distance = 2, .speed = 20, .bumpDamage = 20}};
        patterns[0].requireTarget = true;
        patterns[0].cells = {{.position = {0, 1}, .effect = &push}};
        quibProfile.actionPatterns = {&patterns[0]};
        mine = &PlaceMine({2, 5});
        mine->blocking = Blocking::Attack | Blocking::Target;
        monster = &PlaceMonster({2, 3}, [](EnemyElement& one) { one.weight = WeightClass::Medium; });
    }
    /// For changed attacks, since those never change within a turn.
    void BeginTurnAnew() {
        battle.SetCurrentPhase(Phase::Other);
        battle.PhasePlayerPlanification();
    }
    bool IsBlastShown() {
        RunFrames(2);
        // (1, 5) adjoins the mine but lies outside Quib's own attack, so a mark there comes from
        // the blast.
        return !At({1, 5}).Marks().empty();
    }

    CE_Vorn_assist push;
    Ref<MineElement> mine;
    Ref<EnemyElement> monster;
};

TEST_F(MineAndPushTest, ItsBlastIsShownBeforeSomebodyIsPushedIntoIt) {
    Plan(*quib, {{-1, 0}});
    EXPECT_FALSE(IsBlastShown()) << "he looks past the monster";
    quib->ResetMovement();
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_TRUE(IsBlastShown());

    // Both effects now aim at the same cell, and the 20 damage leaves the push nobody to move.
    patterns[0].cells.push_back({.position = {0, 1}, .effect = &hit});
    hit.damage = 20;
    BeginTurnAnew();
    EXPECT_FALSE(IsBlastShown()) << "it falls where it stands";
    patterns[0].cells.pop_back();
    push.push[0].distance = 1;
    BeginTurnAnew();
    EXPECT_FALSE(IsBlastShown()) << "the monster won't come so far";
}

TEST_F(MineAndPushTest, ItsBlastIsShownBeforeItIsStruck) {
    patterns[0].cells = {{.position = {0, 1}, .effect = &hit}};
    monster->Owner().Destroy();
    RunFrames(1);
    Plan(*quib, {{0, 1}});
    EXPECT_FALSE(IsBlastShown());
    // The steps add up: from (2, 3) his attack reached (2, 4), from (2, 4) it reaches the mine on
    // (2, 5).
    Plan(*quib, {{0, 1}});
    EXPECT_TRUE(IsBlastShown());
}

TEST_F(MineAndPushTest, AMonsterPushedIntoAMineCountsAsKilledByIt) {
    Object& mines = Object::Create("Mines");
    // The objective knows its attackers by the object they were instantiated from, so the mine is
    // given one.
    mine->WasInstantiatedFrom(&mines);
    auto& objective = Place<ObjectiveKillsElements>({7, 0});
    objective.targetKills = 2;
    objective.limitToAttackers = {&mines};
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EndTurn();
    EXPECT_FALSE(monster);
    EXPECT_EQ(objective.ClearedTriggers(), 1);
}

}  // namespace
}  // namespace quib
