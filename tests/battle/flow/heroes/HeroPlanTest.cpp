/*
 * Plans paths for two heroes on a grid and checks what a plan reserves, what it shows before the
 * turn ends and what is left of it when the walk goes differently. Plan() adds steps to a hero's
 * path and the ghost stands at its end; EndTurn() then makes him walk, after which MainCell()
 * tells where he is. A later Plan() goes on from the ghost, and a path can depend on what the
 * other hero has planned so far, so the order of the calls matters.
 */
#include "battle/flow/heroes/HeroPlan.h"

#include "battle/flow/HeroTest.h"
#include "engine/TestListener.h"

namespace quib {
namespace {

using HeroPlanTest = HeroTest;

constexpr glm::ivec2 right{1, 0}, left{-1, 0}, up{0, 1};

// Counts the claims that plans have on it. PickUpProvisionally() adds one and
// ResetProvisionalPickup() takes one off, so a plan that is taken back has to bring the count to 0
// again.
struct Orb : CellElement, IPickup {
    ElementKind Kinds() const override { return ElementKind::Pickup; }
    bool CanBePickedUp() const override { return !isTaken; }
    void PickUp(PlayerElement&) override {
        isTaken = true;
        Owner().Destroy();
    }
    Claim ProvisionalPickupLevel() const override { return claims > 0 ? Claim::WithMovement : Claim::None; }
    // The new count becomes a bool, so a further claim succeeds like the first.
    bool PickUpProvisionally(CellElement&, Claim) override { return ++claims; }
    void ResetProvisionalPickup(CellElement&, Claim) override { --claims; }
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override { return {}; }

    int claims = 0;
    bool isTaken = false;

    BOOST_DESCRIBE_CLASS(Orb, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Orb)

struct Wall : CellElement {
    BOOST_DESCRIBE_CLASS(Wall, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Wall)

TEST_F(HeroPlanTest, StepsBeyondTheAllowanceComeFromTheBuffAndGoBackThere) {
    auto& reserve = *quib->GetBuff<StepsBuff>();
    auto steps = [&] { return std::pair(guest->plan.RemainingSteps(), reserve.ExtraSteps()); };
    Plan(*guest, {left, left, left});
    // The guest has three steps of his own and two in reserve: the first three leave the reserve
    // alone, two more empty it, and a sixth is not added.
    EXPECT_EQ(steps(), std::pair(0, 2));
    EXPECT_EQ(guest->Ghost()->Direction(), left) << "it looks where he will strike";
    Plan(*guest, {left, left});
    EXPECT_EQ(steps(), std::pair(0, 0));
    EXPECT_EQ(guest->GhostOrOwnCell(), &At({1, 6}));
    Plan(*guest, {left});
    // Five steps give a length of six, because the cell where he starts is counted.
    EXPECT_EQ(guest->plan.PathLength(), 6) << "there are no more";
    Plan(*guest, {right});
    EXPECT_EQ(steps(), std::pair(0, 1));
    battle.ResetPlayerMovement();
    EXPECT_EQ(steps(), std::pair(3, 2));
    EXPECT_EQ(guest->GhostOrOwnCell(), &At({6, 6}));
    EXPECT_FALSE(guest->Ghost()->MainCell());
}

TEST_F(HeroPlanTest, ABlockedHeroGetsHisUnusedExtraStepsBack) {
    auto& reserve = *quib->GetBuff<StepsBuff>();
    for (const int wallAt : {2, 5}) {
        Plan(*guest, {left, left, left, left, left});
        EXPECT_EQ(reserve.ExtraSteps(), 0);
        // The wall appears after the planning. At (4, 6) it lets him walk one step, so both extra
        // steps come back; at (1, 6) he walks four, three of his own and one extra, so one comes
        // back.
        auto& wall = Place<Wall>({6 - wallAt, 6});
        EndTurn();
        EXPECT_EQ(guest->MainCell(), &At({7 - wallAt, 6}));
        EXPECT_EQ(reserve.ExtraSteps(), wallAt == 2 ? 2 : 1);
        EXPECT_EQ(guest->Owner().transform.LocalPosition(), grid->LocalPointForCell(*guest->MainCell()));
        wall.Owner().DestroyNow();
        At({6, 6}).AddElement(*guest);
        reserve.SetExtraSteps(2);
    }
}

TEST_F(HeroPlanTest, APlanClaimsPickupsBesideItAndTheWalkCollectsThem) {
    auto& orb = Place<Orb>({4, 3});
    Plan(*quib, {right, right});
    // The path touches the orb's cell from (3, 2) at a corner and from (4, 2) at a side.
    EXPECT_EQ(orb.claims, 2);
    EXPECT_EQ(quib->IsTarget(orb, Blocking::Target), Blocking::None) << "it is as good as his";
    Plan(*quib, {left, left});
    EXPECT_EQ(orb.claims, 0);
    Plan(*quib, {right});
    // This name hides the direction from here on. The Ref turns false when the orb is destroyed,
    // which shows that it was collected.
    const Ref<Orb> left = &orb;
    EndTurn();
    EXPECT_FALSE(left);
}

TEST_F(HeroPlanTest, TheFirstStepCollectsAPickup) {
    const Ref<Orb> orb = &Place<Orb>({3, 2});
    Plan(*quib, {right});
    EXPECT_EQ(orb->claims, 1);
    EndTurn();
    EXPECT_FALSE(orb);
}

TEST_F(HeroPlanTest, APlanDoesNotEndInTheOtherHeroUnlessHeWillHaveGone) {
    At({4, 2}).AddElement(*guest);
    Plan(*quib, {right, right});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({3, 2}));
    Plan(*guest, {up});
    Plan(*quib, {right});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({4, 2}));
    EndTurn();
    EXPECT_EQ(quib->MainCell(), &At({4, 2}));
    EXPECT_EQ(guest->MainCell(), &At({4, 3}));
}

TEST_F(HeroPlanTest, AHeroCanStrikeFromACellTheOtherOneWillLeave) {
    At({2, 3}).AddElement(*guest);
    // The move is not ended, so the ghost may share the guest's cell for now.
    quib->gamepad.OnMove({0, 1});
    EXPECT_EQ(quib->DisabledAttacks(), ActionPatternMask::All) << "somebody stands there";
    Plan(*guest, {{1, 0}, {1, 0}});
    EXPECT_NE(quib->DisabledAttacks(), ActionPatternMask::All);
}

TEST_F(HeroPlanTest, AHeroStrikesPastTheOtherOneWhoWillHaveLeft) {
    hit.blockedBy = guest->blocking = Blocking::Sight;
    // Facing up from (2, 2), he reaches (2, 5), with the guest at (2, 4) in between. The guest's
    // plan alone clears the view, before anybody walks.
    patterns[int(ActionPatternType::Solo)].cells = {{.position = {0, 3}, .effect = &hit}};
    Place<MovingElement>({2, 5}).blocking = Blocking::Target;
    At({2, 4}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_FALSE(quib->Attack()->HasTarget());
    Plan(*guest, {right});
    EXPECT_TRUE(quib->Attack()->HasTarget());
}

TEST_F(HeroPlanTest, AJointAttackWaitsForThePickupsThatPowerIt) {
    auto& orb = Place<Orb>({3, 4});
    orb.isTaken = true;  // it is on its way to them
    At({3, 2}).AddElement(*guest);
    bool isOver = false;
    const TestListener attack(quib->AfterAttack, [&] { isOver = true; });
    battle.EndPlayerMovement();
    RunSeconds(3);
    EXPECT_FALSE(isOver);
    orb.Owner().Destroy();
    RunSeconds(1);
    EXPECT_TRUE(isOver);
}

TEST_F(HeroPlanTest, AHeroWhoStaysAfterAllShortensTheOthersPath) {
    At({4, 2}).AddElement(*guest);
    for (const bool givesUp : {false, true}) {
        Plan(*guest, {up});
        Plan(*quib, {right, right});
        EXPECT_EQ(quib->GhostOrOwnCell(), &At({4, 2}));
        // Either way the guest will be at (4, 2) again, so quib's path has to give up that cell.
        if (givesUp)
            guest->ResetMovement();
        else
            Plan(*guest, {-up});
        EXPECT_EQ(quib->GhostOrOwnCell(), &At({3, 2}));
        quib->ResetMovement();
    }
}

TEST_F(HeroPlanTest, AHeroWhomADoorThrowsOutStaysWhereHeLands) {
    Plan(*quib, {right, right});
    quib->KickOut(Place<Wall>({2, 4}));
    EndTurn();
    EXPECT_EQ(quib->MainCell(), &At({2, 2}));
}

TEST_F(HeroPlanTest, AHeroWhoseWayIsBlockedStopsInNobody) {
    At({3, 2}).AddElement(*guest);
    Plan(*quib, {right, right});
    // The last cell before the wall is the guest's, so quib cannot simply stop there.
    Place<Wall>({4, 2});
    EndTurn();
    EXPECT_NE(quib->MainCell(), guest->MainCell()) << "behind the other";

    At({2, 2}).AddElement(*quib);
    // Quib plans first, so that his cell counts as free when the guest plans a step into it.
    Plan(*quib, {left});
    Plan(*guest, {left});
    Plan(*quib, {left});
    Place<Wall>({1, 2});
    EndTurn();
    EXPECT_NE(quib->MainCell(), guest->MainCell()) << "who has taken his place";
}

TEST_F(HeroPlanTest, AHeroArrivesFacingThePlannedDirection) {
    for (const glm::ivec2 direction : {left, up, -up}) {
        At({2, 2}).AddElement(*quib);
        // The walk itself would leave him facing right, so another direction can only come from
        // the plan.
        Plan(*quib, {right, right});
        quib->gamepad.OnRotate(direction);
        quib->plan.Stop();
        EndTurn();
        EXPECT_EQ(quib->MainCell(), &At({4, 2}));
        EXPECT_EQ(quib->Direction(), direction);
    }
}

}  // namespace
}  // namespace quib
