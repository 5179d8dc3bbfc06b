/*
 * Has heroes, monsters and a door meet a heart and checks who gets it and when it is gone. A plan
 * or an aimed blow claims it provisionally, and taking the plan back drops the claim; a walk takes
 * it when the turn ends. Where healing is measured, the hero first loses 30 of 50 hitpoints, so
 * the heart's 20 show as a rise from 20 to 40.
 */
#include "battle/elements/pickups/PickupElement.h"

#include "battle/elements/props/DoorElement.h"
#include "battle/enemies/EnemyTest.h"
#include "battle/grid/attacks/AttackReactions.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "engine/data/Assets.h"
#include "engine/objects/Copy.h"

namespace quib {
namespace {

class PickupElementTest : public EnemyTest {
protected:
    void SetUp() override {
        EnemyTest::SetUp();
        heart = &PlaceHeart({2, 4});
    }
    PickupElement& PlaceHeart(glm::ivec2 coords) {
        auto& heart = Object::Create("heart", &grid->Owner()).Add<PickupElement>([](PickupElement& heart) {
            LifeBuffConfig life;
            life.hitpoints = 20;
            life.turns = 1;
            heart.buff = life;
            heart.Owner().Add<HitpointsModule>([](HitpointsModule& module) {
                module.hitpoints = module.maxHitpoints = 1;
                // Running out of hitpoints must not remove the heart by itself, as its attacker is
                // still to be given it.
                module.destroyOnDeath = false;
            });
        });
        At(coords).AddElement(heart);
        return heart;
    }
    Ref<PickupElement> heart;
};

TEST_F(PickupElementTest, AWalkBesideItTakesItButAPlanOnlyClaimsIt) {
    quib->ReceiveAttack({.damage = 30});
    Plan(*quib, {{0, 1}});
    EXPECT_EQ(heart->ProvisionalPickupLevel(), IPickup::Claim::WithMovement);
    quib->ResetMovement();
    EXPECT_EQ(heart->ProvisionalPickupLevel(), IPickup::Claim::None);
    // This turn ends without a plan, so the claim dropped above must not have left anything
    // behind.
    EndTurn();
    ASSERT_TRUE(heart);
    Plan(*quib, {{0, 1}});
    EndTurn();
    EXPECT_FALSE(heart);
    EXPECT_EQ(quib->Hitpoints()->Hitpoints(), 40);
}

TEST_F(PickupElementTest, ABlowClaimsItUntilThePlanIsTakenBack) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    quibProfile.actionPatterns = {&patterns[int(ActionPatternType::Solo)]};
    const PickupElement& beside = PlaceHeart({3, 2});
    // Turns him towards (3, 2) without a step, so the claim comes from his blow and not from
    // walking.
    quib->gamepad.OnRotate({1, 0});
    quib->gamepad.OnRotateEnd();
    EXPECT_EQ(beside.ProvisionalPickupLevel(), IPickup::Claim::WithAttack);
    quib->ResetMovement();
    EXPECT_EQ(beside.ProvisionalPickupLevel(), IPickup::Claim::None);
}

TEST_F(PickupElementTest, SharedPickupsGoToTheMainHero) {
    PickupElement& other = PlaceHeart({6, 4});
    other.applyToMainPlayer = true;
    for (PlayerElement* hero : {quib.Get(), guest.Get()})
        hero->ReceiveAttack({.damage = 30});
    Plan(*guest, {{0, -1}});
    EndTurn();
    EXPECT_EQ(quib->Hitpoints()->Hitpoints(), 40);
    EXPECT_EQ(guest->Hitpoints()->Hitpoints(), 20);
}

/// Otherwise the monsters would strike before a heart has helped.
TEST_F(PickupElementTest, ItsAttackerWaitsUntilHeHasIt) {
    quib->ReceiveAttack({.damage = 30});
    AttackReactions reactions;
    // The blow takes its single hitpoint. The heart must add to the reactions within this call,
    // because they are asked for right after it.
    heart->ReceiveAttack({.damage = 1, .attacker = quib, .waitOnCoroutines = &reactions});
    EXPECT_TRUE(reactions.AttackerWaitCoroutine());
    RunFrames(2);
    EXPECT_EQ(quib->Hitpoints()->Hitpoints(), 40);
}

/// Monsters avoid stopping on pickups, unless they crush them.
TEST_F(PickupElementTest, MonstersRunAcrossItAndSomeBreakIt) {
    EnemyElement& monster = PlaceMonster({2, 6});
    // Two steps from (2, 6) would end on the heart on (2, 4), so he stops one short. From (2, 5)
    // the next two carry him over it to (2, 3).
    monster.stepsPerTurn = 2;
    EndTurn();
    EXPECT_EQ(monster.MainCell()->coords, glm::ivec2(2, 5));
    EndTurn();
    EXPECT_EQ(monster.MainCell()->coords, glm::ivec2(2, 3));
    EXPECT_TRUE(heart);
    EnemyElement& crusher = PlaceMonster({2, 5});
    crusher.crushPickups = true;
    crusher.stepsPerTurn = 1;
    EndTurn();
    EXPECT_EQ(crusher.MainCell()->coords, glm::ivec2(2, 4));
    EXPECT_FALSE(heart);
}

TEST_F(PickupElementTest, ADoorThatClosesCrushesIt) {
    auto& door = Place<DoorElement>({6, 2});
    TriggerSignal open{{}, true}, close{{}, false};
    door.Receive(open);
    // Placed once the door has been told to open and left there for a second, to show that an open
    // door does it no harm.
    const Ref<PickupElement> below = &PlaceHeart({6, 2});
    RunSeconds(1);
    EXPECT_TRUE(below);
    door.Receive(close);
    RunSeconds(1);
    EXPECT_FALSE(below);
    EXPECT_TRUE(heart);
}

TEST_F(PickupElementTest, AHeartGlowsInThePlanUnlessItWouldBeWasted) {
    world.assets.SetFolder("content");
    auto& other = *Copy(*Assets::Get<Object>("elements/heart.json"), &grid->Owner()).Get<PickupElement>();
    At({2, 3}).AddElement(other);
    const Object &glow = *other.Owner().Find("Claimed"), &wasted = *other.Owner().Find("Picture/Wasted");
    // Unwounded comes first, as damage stays from one round to the next. The plan leads onto the
    // heart on (2, 3).
    for (const int wounds : {0, 10}) {
        if (wounds > 0) quib->ReceiveAttack({.damage = wounds});
        Plan(*quib, {{0, 1}});
        RunFrames(1);
        EXPECT_EQ(glow.IsActive(), wounds > 0);
        EXPECT_EQ(wasted.IsActive(), wounds == 0);
        quib->ResetMovement();
        RunFrames(1);
        EXPECT_FALSE(glow.IsActive());
        EXPECT_FALSE(wasted.IsActive());
    }
    // A claim by a blow must light it as well, without a frame in between.
    other.PickUpProvisionally(*quib, IPickup::Claim::WithAttack);
    EXPECT_TRUE(glow.IsActive());
}

}  // namespace
}  // namespace quib
