/*
 * Checks which cells an attack pattern marks and what playing it does to the elements there. The
 * fixture puts one attacker at 3,3 facing {0, 1}; a test fills in `pattern`, then Marked builds a
 * new Context for it, marks through it and returns the marked cells as text. SecondsOfAttack goes
 * through Marked first and then plays the turn frame by frame, so marking precedes striking.
 * Elements, lost hitpoints and pattern settings stay from one call to the next within a test, so
 * later expectations build on earlier ones.
 */
#include "battle/flow/patterns/ActionPattern.h"

#include "battle/flow/effects/CE_dash_attack.h"
#include "battle/flow/effects/CE_directional_atck.h"
#include "battle/flow/effects/CE_fx.h"
#include "battle/flow/effects/CE_piercing_attack.h"
#include "battle/flow/effects/CE_std_atck.h"
#include "battle/flow/effects/CE_target_atck.h"
#include "battle/flow/patterns/ActionPatternContext.h"
#include "battle/grid/BattleTest.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/TestListener.h"

namespace quib {
namespace {

/// Targets everything that has hitpoints.
struct Striker : MovingElement {
    Blocking IsTarget(CellElement& element, Blocking) override {
        // The second parameter is ignored: whether an element blocks has no influence on its being
        // a target. That is why walls without hitpoints can stop an attack but never attract one.
        return element.Hitpoints() && &element != this ? Blocking::Target : Blocking::None;
    }

    BOOST_DESCRIBE_CLASS(Striker, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(Striker)

class ActionPatternTest : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        Object& look = Object::Create("mark");
        look.SetActive(false);
        grid->markTemplates.attackMarks = {{.mark = &look}};
        striker = &Place<Striker>({3, 3}, [](Striker& striker) { striker.initialDirection = {0, 1}; });
        hit.damage = 2;
        hit.blockedBy = Blocking::Attack;
    }

    /// With enough hitpoints to survive.
    CellElement& PlaceVictim(glm::ivec2 coords, Blocking blocking = Blocking::None) {
        return Place<CellElement>(coords, [&](CellElement& victim) {
            victim.blocking = blocking;
            victim.Owner().Add<HitpointsModule>(
                [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 100; });
        });
    }
    // Only right for elements that start with 100 hitpoints, as PlaceVictim gives them. The module
    // is not checked for null, so the element must have one.
    static int HitpointsLost(const CellElement& victim) { return 100 - victim.Hitpoints()->Hitpoints(); }

    /// The cells about to be hit: "3,4 3,5".
    std::string Marked() {
        // Without clearing, marks from an earlier call would be listed again. The new context then
        // sees the pattern, the direction and the obstacles as they are now.
        striker->marks.ClearMarks();
        attack = std::make_shared<ActionPattern::Context>(*striker, pattern);
        attack->Mark();
        std::string cells;
        for (const Ref<CellMark>& mark : striker->marks.EnumerateMarks(MarkTag::Attack))
            cells += (cells.empty() ? "" : " ") + std::to_string(mark->cell->coords.x) + "," +
                     std::to_string(mark->cell->coords.y);
        return cells;
    }
    // Counts the frames until the turn's routine ends. The result is exactly 0 if the routine is
    // already over when Start returns, which tests use to show that no attack took place. The
    // limit of 1000 frames keeps a routine that never ends from hanging the test.
    double SecondsOfAttack() {
        Marked();
        const RoutineHandle turn = battle.Start(pattern.DoTurn(attack));
        int frames = 0;
        for (; turn.IsRunning() && frames < 1000; ++frames)
            RunFrames(1);
        return frames * frameSeconds;
    }

    Ref<Striker> striker;
    CE_std_atck hit;
    ActionPattern pattern;
    std::shared_ptr<ActionPattern::Context> attack;
};

TEST_F(ActionPatternTest, AskingWhomItWillHitChangesNothing) {
    pattern.cells = {{.position = {0, 1}, .effect = &hit}};
    // Pointer to const, so that std::set{victim} deduces a set of const pointers, the type that
    // FindStruck is compared with.
    const CellElement* victim = &PlaceVictim({3, 4});
    Marked();
    EXPECT_EQ(attack->FindStruck(), std::set{victim});
    EXPECT_TRUE(attack->HasTarget());
}

TEST_F(ActionPatternTest, TurnsWithTheAttacker) {
    pattern.cells = {{.position = {0, 1}, .effect = &hit}, {.position = {1, 2}, .effect = &hit}};
    // The y of a position counts along the direction, the x to its side. For {1, 2} and direction
    // {1, 0} that is two cells along +x and one along -y: 3,3 becomes 5,2.
    const std::pair<glm::ivec2, const char*> cases[] = {
        {{0, 1}, "3,4 4,5"}, {{1, 0}, "4,3 5,2"}, {{0, -1}, "3,2 2,1"}, {{-1, 0}, "2,3 1,4"}};
    for (const auto& [direction, expected] : cases) {
        striker->SetDirection(direction);
        EXPECT_EQ(Marked(), expected);
    }
}

TEST_F(ActionPatternTest, LiesBeforeTheForemostCellOfALargeAttacker) {
    pattern.cells = {{.position = {0, 1}, .effect = &hit}};
    // The shape changes while the striker is off the grid, so that adding him again puts him on
    // both 3,3 and 4,3.
    At({3, 3}).RemoveElement(*striker);
    striker->multiCell = {{1, 0}};
    At({3, 3}).AddElement(*striker);
    EXPECT_EQ(Marked(), "3,4") << "of two the left one";
    striker->SetDirection({1, 0});
    // Facing {1, 0}, his foremost cell is 4,3, so the position {0, 1} lies at 5,3 and not at 4,3.
    EXPECT_EQ(Marked(), "5,3");
}

TEST_F(ActionPatternTest, AnObstacleShiftsItBackUpToALimit) {
    pattern.cells = {{.position = {0, 3}, .effect = &hit}};
    pattern.blockingOrigin = {{0, 3}, Blocking::Sight};
    EXPECT_EQ(Marked(), "3,6");
    Place<CellElement>({3, 5}, [](CellElement& wall) { wall.blocking = Blocking::Sight; });
    // The wall at 3,5 is in the way to 3,6. One step back would be the wall's own cell, so a limit
    // of 1 still marks nothing; two steps back is 3,4.
    for (const auto& [maxShift, expected] : {std::pair(0, ""), {1, ""}, {2, "3,4"}}) {
        pattern.maxBlockingShift = maxShift;
        EXPECT_EQ(Marked(), expected) << maxShift;
    }
    striker->SetDirection({1, 0});
    // Facing {1, 0}, six cells ahead of 3,3 is 9,3, while the last column is 7. The limit is still
    // 2 from the last round of the loop, just enough to come back to 7,3.
    pattern.blockingOrigin->position = pattern.cells[0].position = {0, 6};  // two cells beyond the edge
    EXPECT_EQ(Marked(), "7,3");
    pattern.maxBlockingShift = 1;
    EXPECT_EQ(Marked(), "");
    EXPECT_EQ(SecondsOfAttack(), 0);
}

TEST_F(ActionPatternTest, ALineEndsAtItsTargetOrBeforeAnObstacle) {
    CE_directional_atck line;
    line.damage = 5;
    line.grazingDamage = 1;
    line.blockedBy = Blocking::Attack;
    pattern.cells = {{.position = {0, 1}, .effect = &line, .distance = 4}};
    EXPECT_EQ(Marked(), "3,4 3,5 3,6 3,7");
    auto& grazed = PlaceVictim({3, 4});
    auto& passable = PlaceVictim({3, 6});
    Place<CellElement>({3, 7}, [](CellElement& wall) { wall.blocking = Blocking::Attack; });
    // The wall at 3,7 has no hitpoints and is no target, so the line ends at the last target, 3,6.
    // The victim at 3,4 is merely passed and loses the grazing damage of 1, the last one the full
    // 5.
    EXPECT_EQ(Marked(), "3,4 3,5 3,6");
    SecondsOfAttack();
    EXPECT_EQ(HitpointsLost(grazed), 1);
    EXPECT_EQ(HitpointsLost(passable), 5);

    auto& shield = PlaceVictim({3, 5}, Blocking::Attack);
    EXPECT_EQ(Marked(), "3,4 3,5") << "what blocks can be hit itself";
    // The pattern refers to `line` by address, so the change counts without filling in the cells
    // again. Now the line runs up to the cell before the obstacle at 3,5, and the shield is no
    // longer hit.
    line.stopAtLastTarget = false;
    EXPECT_EQ(Marked(), "3,4");
    SecondsOfAttack();
    EXPECT_EQ(HitpointsLost(shield), 0);
    // With an obstacle on the very first cell there is no cell left before it, so the line is
    // empty.
    Place<CellElement>({3, 4}, [](CellElement& wall) { wall.blocking = Blocking::Attack; });
    At({3, 4}).RemoveElement(grazed);
    EXPECT_EQ(Marked(), "");
}

TEST_F(ActionPatternTest, EffectsSayWhetherTheyFollowALineOrFillAnArea) {
    // The pair holds IsDirectional first and IsArea second.
    auto shape = [](const AbstractCellEffect& effect) {
        return std::pair(effect.IsDirectional(), effect.IsArea());
    };
    EXPECT_EQ(shape(CE_std_atck()), std::pair(false, false));
    EXPECT_EQ(shape(CE_directional_atck()), std::pair(true, false));
    EXPECT_EQ(shape(CE_piercing_attack()), std::pair(true, false));
    EXPECT_EQ(shape(CE_target_atck()), std::pair(false, true));
}

TEST_F(ActionPatternTest, CollectedDamageIsOneHit) {
    CE_std_atck crush, burn;
    crush.damage = 2;
    crush.damageType = DamageType::Crush;
    burn.damage = 3;
    burn.damageType = DamageType::Burn;
    pattern.cells = {{.position = {0, 1}, .effect = &crush}, {.position = {0, 2}, .effect = &burn}};
    // The giant covers 3,4 and 3,5, so both effects of the pattern hit the same element. Struck
    // separately, it loses 2 + 3 = 5.
    auto& giant = Place<CellElement>({3, 4}, [&](CellElement& giant) {
        giant.multiCell = {{0, 1}};
        giant.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 100; });
    });
    std::vector<std::pair<int, DamageType>> hits;
    const TestListener listener(battle.OnAttackTaken, [&](const ElementAttack& attack, DamageResult) {
        hits.push_back({attack.damage, attack.damageType});
    });
    SecondsOfAttack();
    EXPECT_EQ(HitpointsLost(giant), 5);
    // Forgets the hits of the first attack, so that the count below covers the collected one
    // alone.
    hits.clear();
    pattern.collectDamage = true;
    SecondsOfAttack();
    ASSERT_EQ(hits.size(), 1u);
    // Collecting takes the greatest damage, not the sum: 3 out of 2 and 3, with both damage types
    // joined.
    EXPECT_EQ(hits[0], std::pair(3, DamageType::Crush | DamageType::Burn));
}

TEST_F(ActionPatternTest, WithoutARequiredTargetNothingHappens) {
    CE_fx spark;
    pattern.cells = {{.position = {0, 1}, .effect = &spark}, {.position = {0, 2}, .effect = &hit}};
    pattern.ownEffect.specialEffects.clear();
    pattern.requireTarget = true;
    // Stands on a cell of the pattern but has no hitpoints, so it doesn't count as the required
    // target. The spark on the other cell must not go off either, hence 0 seconds.
    auto& bystander = Place<CellElement>({3, 5});
    Marked();
    EXPECT_FALSE(attack->HasAttackPlanned());
    EXPECT_EQ(SecondsOfAttack(), 0);
    At({3, 5}).RemoveElement(bystander);
    // One target on one of the two cells is enough for the whole pattern to go ahead.
    auto& victim = PlaceVictim({3, 5});
    Marked();
    EXPECT_TRUE(attack->HasAttackPlanned());
    SecondsOfAttack();
    EXPECT_EQ(HitpointsLost(victim), 2);
}

/// Kills whoever strikes it.
struct Thorn : CellElement {
    void OnStruck(const ElementAttack& attack, DamageResult) override {
        // Follows both pointers unchecked: the attack needs an attacker, and he must still stand
        // on a cell.
        attack.attacker->MainCell()->RemoveElement(*attack.attacker);
    }

    BOOST_DESCRIBE_CLASS(Thorn, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Thorn)

TEST_F(ActionPatternTest, AnAttackerKilledByHisAttackStopsStriking) {
    CE_directional_atck line;
    line.damage = line.grazingDamage = 5;
    pattern.cells = {{.position = {0, 1}, .effect = &line, .distance = 4}};
    // Nearer than the victim, so the line reaches the thorn first and the attacker has left the
    // grid before 3,5 would be struck.
    Place<Thorn>({3, 4});
    auto& victim = PlaceVictim({3, 5});
    SecondsOfAttack();
    EXPECT_EQ(HitpointsLost(victim), 0);
}

TEST_F(ActionPatternTest, AnAttackerKilledByHisBlowDoesntRunAnyMore) {
    CE_dash_attack dash;
    dash.dashSpeed = 10;
    pattern.cells = {{.position = {0, 1}, .effect = &hit}, {.position = {0, 2}, .effect = &dash}};
    Place<Thorn>({3, 4});
    SecondsOfAttack();
    // No cell means that the dash, which comes second in the pattern, has not put him back on the
    // grid.
    EXPECT_FALSE(striker->MainCell());
}

TEST_F(ActionPatternTest, ARunningAttackFinishesEvenIfItsOwnerDropsIt) {
    hit.atkFX = {&Template<CellElement>("spark").Owner()};  // delays the hit a little
    pattern.cells = {{.position = {0, 1}, .effect = &hit}};
    auto& victim = PlaceVictim({3, 4});
    Marked();
    // The exchange empties the fixture's pointer before the turn starts, so the running routine
    // has to keep the context alive itself until the delayed hit.
    battle.Start(pattern.DoTurn(std::exchange(attack, nullptr)));
    EXPECT_EQ(HitpointsLost(victim), 0);
    RunSeconds(0.2);
    EXPECT_EQ(HitpointsLost(victim), 2);
}

}  // namespace
}  // namespace quib
