/*
 * Checks the rules every element on the grid shares: which cells it can stand in, what blocks or
 * attracts an attack, which hits count and how it is drawn. The first tests look at costs,
 * blocking flags and damage results as plain values; the others place elements and ask about real
 * cells. Blocking is always asked from the point of view of one element, so a hunter that declares
 * its own targets gives other answers than a plain element. Lines of sight combine these answers
 * cell by cell.
 */
#include "battle/grid/field/CellElement.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/field/BlockingCache.h"
#include "battle/grid/field/CellElementGroup.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/traversal/FindPath.h"
#include "engine/drawing/SortingGroup.h"

namespace quib {
namespace {

using CellElementTest = BattleTest;

using namespace GridTraversal;

/// Targets everything that blocks attacks, and dies of every hit.
class Hunter : public CellElement {
public:
    // Decides by the blocking flags alone, so what blocks only sight is never a target, whatever
    // element it is.
    Blocking IsTarget(CellElement&, Blocking whatItBlocks) override {
        return HasAny(whatItBlocks, Blocking::Attack) ? Blocking::Target : Blocking::None;
    }
    DamageResult ReceiveAttack(ElementAttack attack) override {
        // Probes only ask what would happen, so they are answered like a hit but not counted.
        hits += !attack.isProbe;
        return DamageResult::Died;
    }

    int hits = 0;

    BOOST_DESCRIBE_CLASS(Hunter, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Hunter)

template <class Element = CellElement>
auto Blocks(Blocking blocking) {
    // Returns an initializer for Place. The flags are captured by value, as it runs after this
    // function has returned.
    return [=](Element& element) { element.blocking = blocking; };
}

TEST(TraversalCostTest, CombinedCostsTakeTheHigherValues) {
    EXPECT_EQ(DefaultCost & DefaultCost, DefaultCost);
    EXPECT_TRUE((DefaultCost & ImpassableCost).IsImpassable());
    // One unreachable part is enough to make a cost impassable, even if the step itself is cheap.
    EXPECT_TRUE((Cost{.step = 3, .pathfinding = CannotReach}).IsImpassable());
    // Step and pathfinding are compared separately, so the result can mix both sides: step 2 from
    // the door, pathfinding 4 from the mud. The flag of one side is kept.
    const Cost mud{.step = 1, .pathfinding = 4}, door{2, 0.5f, CellFlags::CannotStop};
    EXPECT_EQ(mud & door, (Cost{2, 4, CellFlags::CannotStop}));
}

TEST(BlockingTest, AnObstacleCanAlsoBeTheTarget) {
    const Blocking wall = Blocking::Attack, prey = Blocking::Target, both = wall | prey;
    // The first argument is what a cell holds, the second what stops the attack. A target is
    // reported even if the mask doesn't ask for it.
    EXPECT_EQ(ToBlockResult(prey, wall), BlockResult::Target);
    EXPECT_EQ(ToBlockResult(both | Blocking::IgnoreTargetQuib, wall),
              BlockResult::Target | BlockResult::Blocked);
    EXPECT_TRUE(IsEffectBlocked(ToBlockResult(wall, wall)));
    // The cell holds an obstacle and a target: the effect has arrived where it should, so the
    // obstacle doesn't count against it.
    EXPECT_FALSE(IsEffectBlocked(ToBlockResult(both, wall)));
    EXPECT_FALSE(IsEffectBlocked(ToBlockResult(Blocking::Sight, wall)));
}

TEST(DamageResultTest, DyingAndIgnoringShareBitsWithOthers) {
    EXPECT_FALSE(HasDied(DamageResult::Damaged));
    // Results can be combined, so they have to be asked through HasDied and WasIgnored; comparing
    // for equality would miss a death that also damaged a shield.
    EXPECT_TRUE(HasDied(DamageResult::Died | DamageResult::ShieldDamaged));
    EXPECT_TRUE(WasIgnored(DamageResult::Ignored | DamageResult::ShieldDamaged));
}

TEST_F(CellElementTest, OtherElementsAndDisabledCellsAreInItsWay) {
    auto& walker = Place<CellElement>({0, 0});
    EXPECT_EQ(walker.CostForTraversingCell(At({0, 0}), true), DefaultCost) << "it isn't in its own way";
    EXPECT_FALSE(Place<CellElement>({1, 0}).CanTraverseCell(At({0, 0})));
    At({3, 3}).enabled = false;
    EXPECT_FALSE(walker.CanTraverseCell(At({3, 3})));

    // The walker now needs two cells side by side. At {0, 0} its second half would be in {1, 0},
    // where the other element stands, and at {7, 0} it would be in {8, 0}.
    walker.multiCell = {{1, 0}};
    EXPECT_FALSE(walker.CanTraverseCell(At({0, 0}))) << "the other half would stand in somebody";
    EXPECT_FALSE(walker.CanTraverseCell(At({7, 0}))) << "the other half would be off the grid";
}

/// Counts the elements that enter its cell.
class Doorman : public CellElement {
public:
    int guests = 0;

protected:
    void OnAddedToCell() override {
        // The base class does its part first, then the doorman listens to his new cell.
        // WhileInCell ends this with his stay, so he needn't unsubscribe.
        CellElement::OnAddedToCell();
        WhileInCell(&Cell::OnElementAdded, &Doorman::ElementEntered);
    }

private:
    void ElementEntered(Cell&, CellElement&) { ++guests; }

    BOOST_DESCRIBE_CLASS(Doorman, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Doorman)

TEST_F(CellElementTest, AnElementHearsOnlyOfTheCellInWhichItIs) {
    auto& doorman = Place<Doorman>({0, 0});
    // Moving subscribes him a second time. The guest at {0, 0} must no longer be counted, and the
    // one at {5, 5} only once.
    At({5, 5}).AddElement(doorman);
    auto& guest = Place<CellElement>({0, 0});
    EXPECT_EQ(doorman.guests, 0);
    At({5, 5}).AddElement(guest);
    EXPECT_EQ(doorman.guests, 1) << "once, although it has listened twice; and not of itself";
    At({5, 5}).RemoveElement(doorman);
    Place<CellElement>({5, 5});
    EXPECT_EQ(doorman.guests, 1);
}

TEST_F(CellElementTest, ALargeElementHearsOfAllItsCells) {
    // The guest enters {1, 0}, the second cell of the doorman and not his main one.
    auto& doorman = Place<Doorman>({0, 0}, [](Doorman& doorman) { doorman.multiCell = {{1, 0}}; });
    Place<CellElement>({1, 0});
    EXPECT_EQ(doorman.guests, 1);
}

/// Counts the hits that took effect.
struct Veteran : CellElement {
    void OnStruck(const ElementAttack&, DamageResult result) override {
        ++wounds;
        isDead = HasDied(result);
    }
    int wounds = 0;
    bool isDead = false;

    BOOST_DESCRIBE_CLASS(Veteran, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Veteran)

TEST_F(CellElementTest, OnlyRealDamageCountsAsAHit) {
    auto& veteran = Place<Veteran>({0, 0}, [](Veteran& veteran) {
        veteran.Owner().Add<HitpointsModule>([](HitpointsModule& module) {
            module.hitpoints = module.maxHitpoints = 3;
            // He has to outlive his death, as the test still attacks and questions him afterwards.
            module.destroyOnDeath = false;
        });
    });
    // A probe and pure cleaning do no real damage, so the hook isn't called for them.
    veteran.ReceiveAttack({.damage = 1, .isProbe = true});
    veteran.ReceiveAttack({.damage = 1, .damageType = DamageType::CleanOnly});
    EXPECT_EQ(veteran.wounds, 0);
    veteran.ReceiveAttack({.damage = 1});
    EXPECT_FALSE(veteran.IsDepleted());
    // Of 3 hitpoints the hit before has left 2. The first of these attacks kills him, the second
    // finds him dead and must not count, so there are two wounds in all.
    for (int i = 0; i < 2; ++i)
        veteran.ReceiveAttack({.damage = 2});
    EXPECT_EQ(veteran.wounds, 2) << "the dead can't be hit";
    EXPECT_TRUE(veteran.isDead && veteran.IsDepleted());
}

TEST_F(CellElementTest, LinesOfSightEndAtObstacles) {
    auto& hunter = Place<Hunter>({0, 0});
    auto& prey = Place<CellElement>({4, 0}, Blocks(Blocking::Attack));
    // Looks from {0, 0} to {4, 0}. Through last it tells how far the line got.
    auto look = [&](Blocking mask, Cell** last = nullptr) {
        return hunter.BlockingRaycast(At({0, 0}), At({4, 0}), mask, DamageType::Regular,
                                      CellElement::DisabledCells::BlockNothing, nullptr, last);
    };
    Cell* last = nullptr;
    // The prey blocks attacks but not sight, so the line reaches its cell. With Attack as the mask
    // the same prey is target and obstacle at once, and the line ends one cell earlier, at {3, 0}.
    EXPECT_EQ(look(Blocking::Sight, &last), BlockResult::Target);
    EXPECT_EQ(last, prey.MainCell());
    EXPECT_EQ(look(Blocking::Attack, &last), BlockResult::Target | BlockResult::Blocked);
    EXPECT_EQ(last, &At({3, 0}));

    Place<CellElement>({2, 0}, Blocks(Blocking::Sight));
    // The line stops before {2, 0} and never gets to the prey, so no target is reported.
    EXPECT_EQ(look(Blocking::Sight, &last), BlockResult::Blocked);
    EXPECT_EQ(last, &At({1, 0}));
    // With an empty mask nothing on the way is looked at, and there is no last cell to report.
    EXPECT_EQ(look(Blocking::None, &last), BlockResult::Target) << "only the end counts";
    EXPECT_EQ(last, nullptr);
}

TEST_F(CellElementTest, RaycastsCanShareACache) {
    auto& hunter = Place<Hunter>({0, 0});
    BlockingCache cache;
    // Nothing stands in {2, 0}; only the cache says that sight is blocked there, and the raycast
    // believes it. A cache may therefore be shared only while the grid stays as it is. Cells that
    // aren't in it yet are looked up and added, like {1, 0}.
    cache[&At({2, 0})] = Blocking::Sight;
    EXPECT_EQ(hunter.BlockingRaycast(At({0, 0}), At({4, 0}), Blocking::Sight, DamageType::Regular,
                                     CellElement::DisabledCells::BlockNothing, &cache),
              BlockResult::Blocked);
    EXPECT_TRUE(cache.contains(&At({1, 0})));
}

TEST_F(CellElementTest, ElementsAnAttackWouldKillDontBlockIt) {
    auto& attacker = Place<CellElement>({0, 0});
    auto& weak = Place<Hunter>({1, 0}, Blocks<Hunter>(Blocking::Attack | Blocking::Sight));
    Cell& cell = At({1, 0});
    // The hunter would die of the attack, so he doesn't stand in its way. Asked about BigAttack,
    // the same cell keeps both of its flags.
    EXPECT_EQ(attacker.BlockingForCell(cell, Blocking::Attack, {.isProbe = true}), Blocking::None);
    EXPECT_EQ(attacker.BlockingForCell(cell, Blocking::BigAttack, {.isProbe = true}),
              Blocking::Attack | Blocking::Sight);
    EXPECT_EQ(weak.hits, 0);
    // Only a probe may be passed, as merely asking must not hurt anybody; a real attack is refused
    // with an exception.
    EXPECT_THROW(attacker.BlockingForCell(cell, Blocking::Attack, {}), std::invalid_argument);
}

TEST_F(CellElementTest, ListsOnlyTargets) {
    auto& hunter = Place<Hunter>({0, 0});
    auto& prey = Place<CellElement>({1, 0}, Blocks(Blocking::Attack));
    Place<CellElement>({1, 0}, Blocks(Blocking::Sight));
    std::vector<Ref<CellElement>> targets;
    // The result combines the flags of both elements in the cell and adds Target, but the list
    // names only the prey, not the one that blocks sight.
    EXPECT_EQ(hunter.BlockingForCell(At({1, 0}), DamageType::Regular,
                                     CellElement::DisabledCells::BlockNothing, &targets),
              Blocking::Attack | Blocking::Sight | Blocking::Target);
    EXPECT_EQ(targets, std::vector<Ref<CellElement>>{&prey});
}

TEST_F(CellElementTest, TemplatesStandForTheirElement) {
    auto& stone = Template<CellElement>("stone");
    auto& bush = Template<CellElement>("bush");
    CellElementGroup group;
    EXPECT_EQ(CellElement::ToCellElement(&group), nullptr);
    // By default a group is represented by bush, whose number is 1, and with true as the second
    // argument by its first item, although the number of that one is 0.
    group.items = {{&stone, 0}, {&bush, 1}};
    EXPECT_EQ(CellElement::ToCellElement(&stone.Owner()), &stone);
    EXPECT_EQ(CellElement::ToCellElement(&group, true), &stone);
    EXPECT_EQ(CellElement::ToCellElement(&group), &bush);
    EXPECT_EQ(CellElement::ToCellElement(nullptr), nullptr);
    EXPECT_EQ(CellElement::ToCellElement(&battle.Owner()), nullptr);
    // Null and an empty group give null quietly. Only an object without the component is reported,
    // which is why this is the single error of the whole test.
    EXPECT_EQ(TakeErrors(), "Battle has no CellElement component\n");
}

TEST_F(CellElementTest, AnElementIsDrawnInTheOrderOfItsCell) {
    auto& element = Place<CellElement>({2, 3});
    auto* group = element.Get<SortingGroup>();
    EXPECT_EQ(group->sortingOrder, grid->View().SortingOrderForCell({2, 3}));
    element.gridSorting = GridSorting::Foreground;
    // The new sorting is set before the move, and the checks after it find both the order of {5,
    // 1} and the layer of the foreground.
    At({5, 1}).AddElement(element);
    EXPECT_EQ(group->sortingOrder, grid->View().SortingOrderForCell({5, 1}));
    EXPECT_EQ(group->sortingLayer, 1);
}

}  // namespace
}  // namespace quib
