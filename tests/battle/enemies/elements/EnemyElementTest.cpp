/*
 * Follows monsters through a turn and through the blows they take: walking and striking, acting in
 * order, waking, planning round each other, announcing attacks, being pushed and getting status
 * effects. Tests adjust the fixture's shared attack, profile and patterns, place monsters near
 * Quib at (2, 2) and then end the turn. Some also change the hero's plan in between, because marks
 * must follow it before anything is carried out. Loops destroy each monster at the end of a round,
 * so that the next one finds its cell free.
 */
#include "battle/enemies/elements/EnemyElement.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/enemies/elements/SmallEnemyElement.h"
#include "battle/enemies/ghosts/GhostElement.h"
#include "battle/flow/effects/CE_Vorn_assist.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "battle/grid/buffs/StunBuff.h"
#include "battle/grid/elements/ElementPushing.h"

namespace quib {
namespace {

using EnemyElementTest = EnemyTest;

TEST_F(EnemyElementTest, WalksAsFarAsItsStepsGoAndAttacksOnceItIsThere) {
    auto& monster = PlaceMonster({2, 7});  // four steps away from Quib's neighbouring cell
    EndTurn();
    // Three steps lead from y 7 to y 4. The fourth is left for the next turn, in which the blow
    // follows the step.
    EXPECT_EQ(monster.MainCell(), &At({2, 4}));
    EXPECT_EQ(HitpointsLost(*quib), 0);
    EndTurn();
    EXPECT_EQ(monster.MainCell(), &At({2, 3}));
    EXPECT_EQ(HitpointsLost(*quib), 5);
    // The object itself must have arrived too, not just its entry in the grid.
    EXPECT_EQ(monster.Owner().transform.LocalPosition(), grid->LocalPointForCell(*monster.MainCell()));
}

TEST_F(EnemyElementTest, WithItsLastStepItStillHits) {
    // The way to (2, 3) uses up all three steps, and that must not cost the monster its attack.
    PlaceMonster({2, 6});
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 5);
}

TEST_F(EnemyElementTest, AmongEqualPrioritiesTheNearestMonsterActsFirst) {
    // The numbers fit 100 for each level of priority, counted from one, less the distance to Quib:
    // 300 - 3 = 297, 200 - 1 = 199 and 100 - 4 = 96. So the distance decides only between equal
    // priorities.
    const struct {
        glm::ivec2 coords;
        int movementPriority, expected;
    } cases[] = {{{2, 5}, 2, 297}, {{2, 3}, 1, 199}, {{0, 0}, 0, 96}};
    for (const auto& one : cases)
        PlaceMonster(one.coords,
                     [&](EnemyElement& monster) { monster.movementPriority = one.movementPriority; });
    // This fills the queue without playing the turns, so the order itself can be read.
    battle.OnEnemyQueueTurn();
    const auto queue = battle.TakeEnemyTurnElements();
    // Stops here on a wrong size, since a longer queue would read past the end of the cases.
    ASSERT_EQ(queue.size(), 3u);
    for (size_t i = 0; i < queue.size(); ++i)
        EXPECT_EQ(queue[i]->EnemyTurnPriority(), cases[i].expected);
}

TEST_F(EnemyElementTest, MonstersOnlyHurtEachOtherWithFriendlyFire) {
    auto& other = PlaceMonster({0, 0});
    // The cap matters only for the light kind, where 12 becomes 5, or 0 with a cap of 0. Full
    // friendly fire ignores it, and regular damage from another monster does nothing.
    const struct {
        DamageType type;
        int cap, expected;  // out of 12
    } cases[] = {{DamageType::Regular, 5, 0},
                 {DamageType::FriendlyFire, 5, 12},
                 {DamageType::FriendlyFireLight, 5, 5},
                 {DamageType::FriendlyFireLight, 0, 0}};
    for (const auto& one : cases) {
        auto& monster =
            PlaceMonster({1, 0}, [&](EnemyElement& monster) { monster.friendlyFireLight = one.cap; });
        monster.ReceiveAttack({.damage = 12, .damageType = one.type, .origin = &other});
        EXPECT_EQ(HitpointsLost(monster), one.expected) << int(one.type) << " " << one.cap;
        monster.Owner().DestroyNow();
    }
}

TEST_F(EnemyElementTest, ASleeperDoesNothingUntilItIsHit) {
    auto& monster = PlaceMonster(
        {2, 7}, [](EnemyElement& monster) { monster.Owner().Add<EnemyProximityDetectionModule>(); });
    EndTurn();
    // A probe only asks what a blow would do, so it must not wake the sleeper.
    monster.ReceiveAttack({.damage = 1, .isProbe = true});
    EndTurn();
    EXPECT_EQ(monster.MainCell(), &At({2, 7}));
    // The same blow wakes and stuns it. It therefore loses this turn and walks its three steps in
    // the next.
    monster.ReceiveAttack({.damage = 1, .damageType = DamageType::Stun});
    EXPECT_TRUE(monster.Proximity()->IsAlerted());
    EndTurn();
    EXPECT_EQ(monster.MainCell(), &At({2, 7})) << "for this turn it is stunned";
    EndTurn();
    EXPECT_EQ(monster.MainCell(), &At({2, 4}));
}

TEST_F(EnemyElementTest, PlansThroughWhereOthersAreAndRoundWhereTheyWillBe) {
    for (int y = 5; y < 8; ++y)
        for (int x : {1, 3})
            Place<CellElement>({x, y});  // walls on both sides of a lane
    // The lane is closed at the back by the edge of the grid, and the first monster stands in its
    // only way out. The second can leave only if its path may cross the cell that the first gives
    // up. Its three steps end at (1, 4) or (3, 4), beside the lane.
    auto &first = PlaceMonster({2, 5}), &second = PlaceMonster({2, 6});
    EndTurn();
    EXPECT_EQ(first.MainCell(), &At({2, 3}));
    EXPECT_EQ(second.MainCell()->coords.y, 4);
    EXPECT_NE(second.MainCell()->coords.x, 2) << "on its way to another side of Quib";
    EXPECT_FALSE(first.Proxy() || second.Proxy());
}

TEST_F(EnemyElementTest, APushedMonsterAimsAgain) {
    attack.delayTurns = 1;
    Object& look = Object::Create("mark");
    look.SetActive(false);
    grid->markTemplates.attackMarks = {{.mark = &look}};
    auto& monster = PlaceMonster({2, 3});
    EndTurn();
    // Anything but exactly one mark gives (-1, -1), so a missing mark and a leftover one both fail
    // the comparison.
    auto markedAt = [&] {
        const auto marks = monster.marks.EnumerateMarks(MarkTag::Attack);
        return marks.size() == 1 ? marks[0]->cell->coords : glm::ivec2(-1);
    };
    EXPECT_EQ(markedAt(), glm::ivec2(2, 2));
    // The attack is already announced when the push comes. The monster goes from (2, 3) to (3, 3),
    // and its mark has to go along from (2, 2) to (3, 2).
    monster.Start(ElementPushing::Push(&monster, quib, {.distance = 1, .speed = 20}, {1, 0}));
    RunSeconds(1);
    EXPECT_EQ(markedAt(), glm::ivec2(3, 2));
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 0) << "it hits where he doesn't stand";
}

TEST_F(EnemyElementTest, ItsMarksShowHowThePlanChangesItsAttack) {
    battle.Owner().Add<Foresight>();
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    attack.delayTurns = 1;
    // The attack comes before the move, so the monster can't walk after Quib first, and a push
    // really changes which cell it hits.
    attack.attackBeforeMove = true;
    quibProfile.actionPatterns = {&patterns[0]};
    // A monster has 20 hitpoints: 5 damage leaves its mark alone, while 20 kills it and removes
    // the mark. The push takes it from (2, 3) to (2, 5), and the mark follows to (2, 4).
    CE_std_atck wound, kill;
    wound.damage = 5;
    kill.damage = 20;
    CE_Vorn_assist push;
    push.push = {{.weight = WeightClass::Medium, .distance = 2, .speed = 20}};
    using Cells = std::vector<glm::ivec2>;
    const Cells announced{{2, 2}};
    const struct {
        AbstractCellEffect& effect;
        Cells expected;
    } cases[] = {{wound, announced}, {kill, {}}, {push, {{2, 4}}}};
    for (const auto& one : cases) {
        patterns[0].cells = {{.position = {0, 1}, .effect = &one.effect}};
        // Quib's pattern strikes one cell ahead. Facing right he misses the monster, so the plain
        // announcement can be checked before he turns to it.
        quib->SetDirection({1, 0});
        auto& monster = PlaceMonster({2, 3}, [](EnemyElement& one) { one.weight = WeightClass::Medium; });
        // A frame passes before the marks are read, so that they can catch up with the changed
        // plan.
        auto marked = [&] {
            RunFrames(1);
            Cells cells;
            for (const Ref<CellMark>& mark : monster.marks.EnumerateMarks(MarkTag::Attack))
                cells.push_back(mark->cell->coords);
            return cells;
        };
        EndTurn();
        EXPECT_EQ(marked(), announced);
        quib->gamepad.OnRotate({0, 1});
        quib->plan.Stop();
        EXPECT_EQ(marked(), one.expected) << &one - cases;
        // Taking the plan back must also take back what it did to the marks, even for the monster
        // that would have died.
        battle.ResetPlayerMovement();
        EXPECT_EQ(marked(), announced) << "taken back";
        monster.Owner().DestroyNow();
    }
}

/// This makes new status effects work on all elements.
TEST_F(EnemyElementTest, BlowsGiveStatusEffectsToHeroesAndMonsters) {
    LifeBuffConfig life;
    life.hitpoints = 7;
    life.turns = 2;
    const std::vector<Owned<BuffConfiguration>> buffs{life};
    // The light reveals the ghost, which the test insists on before striking it.
    At({4, 4}).lighting = CellLighting::Light;
    Object& object = Object::Create("Ghost", &grid->Owner());
    auto& ghost = object.Add<GhostElement>([&](GhostElement& one) {
        one.enemyProfile = &profile;
        object.Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 20; });
    });
    At({4, 4}).AddElement(ghost);
    RunFrames(1);
    ASSERT_TRUE(ghost.IsRevealed());
    auto& wall = Place<CellElement>({0, 0});
    // The number is how many buffs two equal blows add: one where status effects are possible,
    // since the second blow adds no further one, and none for the wall.
    const std::pair<CellElement*, size_t> cases[] = {
        {&*quib, 1}, {&PlaceMonster({5, 5}), 1}, {&ghost, 1}, {&wall, 0}};
    for (const auto& [struck, expected] : cases) {
        const size_t before = struck->AllBuffs().size();
        // A probe carries the same buffs but must leave none behind.
        struck->ReceiveAttack({.damage = 1, .buffs = &buffs, .isProbe = true});
        EXPECT_EQ(struck->AllBuffs().size(), before) << struck->Owner().Name();
        for (int i = 0; i < 2; ++i)
            struck->ReceiveAttack({.damage = 1, .buffs = &buffs});
        EXPECT_EQ(struck->AllBuffs().size() - before, expected) << struck->Owner().Name();
    }
}

TEST_F(EnemyElementTest, APushBringsStatusEffectsToThoseWhoCanHaveThem) {
    CE_Vorn_assist push;
    push.push = {{.weight = WeightClass::Medium, .distance = 2, .speed = 20}};
    StunBuffConfig stun;
    stun.turns = 3;
    // The stun belongs to the pattern, while the effect is only given a push, so being pushed has
    // to be enough to receive it.
    patterns[0].buffs = {stun};
    patterns[0].cells = {{.position = {0, 1}, .effect = &push}};
    quibProfile.actionPatterns = {&patterns[0]};
    auto& monster = PlaceMonster({2, 3}, [](EnemyElement& one) { one.weight = WeightClass::Medium; });
    quib->gamepad.OnRotate({0, 1});
    EndTurn();
    EXPECT_EQ(monster.MainCell(), &At({2, 5})) << "it can't walk back";
    EXPECT_TRUE(monster.GetBuff<StunBuff>());

    quib->ReceiveAttack({.damage = 1, .buffs = &patterns[0].buffs});
    EXPECT_FALSE(quib->GetBuff<StunBuff>()) << "heroes have no turn that they could sit out";
}

TEST_F(EnemyElementTest, HeroesRunOverSmallMonsters) {
    auto& small = Object::Create("Small", &grid->Owner()).Add<SmallEnemyElement>([&](auto& small) {
        small.enemyProfile = &profile;
        small.Owner().template Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 1; });
    });
    At({3, 2}).AddElement(small);
    // The Ref turns empty once the small monster is destroyed, which tells being run over from
    // being moved aside.
    const Ref<SmallEnemyElement> left = &small;
    // Both steps go right, through the small monster's cell (3, 2) and on to (4, 2).
    Plan(*quib, {{1, 0}, {1, 0}});
    EndTurn();
    EXPECT_EQ(quib->MainCell(), &At({4, 2}));
    EXPECT_FALSE(left);
}

}  // namespace
}  // namespace quib
