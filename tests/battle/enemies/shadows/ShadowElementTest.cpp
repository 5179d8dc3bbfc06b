/*
 * Checks the bond between a shadow and the monster it hides in. Placed next to a monster, a shadow
 * slips in at once, gives up its cell and strengthens its owner. Any blow to the owner drives it
 * out again, and after that the death of either one kills both. The tests run a few frames after
 * each blow before they look at the result.
 */
#include "battle/enemies/shadows/ShadowElement.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/signals/Signals.h"

namespace quib {
namespace {

class ShadowElementTest : public EnemyTest {
protected:
    /// Places a shadow, which slips into the first monster next to it.
    ShadowElement& PlaceShadow(glm::ivec2 coords) {
        auto& shadow =
            Object::Create("Shadow", &grid->Owner()).Add<ShadowElement>([&](ShadowElement& shadow) {
                shadow.enemyProfile = &profile;
                shadow.healthMultiplier = 3;
                shadow.Owner().Add<HitpointsModule>(
                    [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 20; });
            });
        At(coords).AddElement(shadow);
        return shadow;
    }
};

TEST_F(ShadowElementTest, StepsOutWhereNobodyStandsAndTellsOfIt) {
    // Counts the signals that the shadow sends, so that stepping out twice or silently would show.
    struct Listener : Tracked, ISignalRecipient<TriggerSignal> {
        void Receive(TriggerSignal&) override { ++count; }
        int count = 0;
    } listener;
    EnemyElement& owner = PlaceMonster({4, 4});
    const int before = owner.Hitpoints()->Hitpoints();
    ShadowElement& shadow = PlaceShadow({4, 3});
    // The fixture's multiplier of 3 turns the owner's 20 hitpoints into 60.
    EXPECT_EQ(owner.Hitpoints()->Hitpoints(), 3 * before) << "it makes him strong";
    Signals::ConnectSignal<TriggerSignal>(shadow, listener);
    ASSERT_EQ(shadow.Target(), &owner);
    EXPECT_FALSE(shadow.MainCell()) << "it hides in him";
    EXPECT_FALSE(shadow.UIVisible()) << "and doesn't snore beside him";
    // Fills all four cells around the owner, including the one the shadow came from, so it has to
    // look farther away.
    for (const glm::ivec2 side : GridTraversal::CardinalDirections)
        PlaceMonster(glm::ivec2(4, 4) + side);

    owner.ReceiveAttack({.damage = 1});
    RunFrames(3);
    ASSERT_TRUE(shadow.MainCell());
    // The one element is the shadow itself, so it shares the cell with nobody.
    EXPECT_EQ(shadow.MainCell()->Elements().size(), 1u);
    EXPECT_TRUE(shadow.UIVisible());
    EXPECT_EQ(listener.count, 1);
}

TEST_F(ShadowElementTest, KillingTheMonsterOrItsShadowKillsBoth) {
    for (const bool strikesShadow : {false, true}) {
        SCOPED_TRACE(strikesShadow);
        const Ref<EnemyElement> owner = &PlaceMonster({4, 4});
        const Ref<ShadowElement> shadow = &PlaceShadow({4, 3});
        // A weak blow first brings the shadow out, so that both stand in the grid and either can
        // be struck.
        owner->ReceiveAttack({.damage = 1});
        RunFrames(3);
        ASSERT_TRUE(shadow->MainCell());
        (strikesShadow ? static_cast<CellElement&>(*shadow) : *owner).ReceiveAttack({.damage = 1000});
        RunFrames(3);
        EXPECT_FALSE(owner);
        EXPECT_FALSE(shadow);
    }
}

TEST_F(ShadowElementTest, StepsOutAlsoWhenOnlyTheShieldIsHit) {
    EnemyElement& owner = PlaceMonster({4, 4});
    ShieldBuffConfig shield;
    // The shield takes the whole blow. The owner loses nothing, so the shadow must react to being
    // struck and not to lost hitpoints.
    shield.hitpoints = shield.maxHitpoints = 1000;
    shield.AddBuff(owner);
    ShadowElement& shadow = PlaceShadow({4, 3});
    owner.ReceiveAttack({.damage = 1});
    RunFrames(3);
    EXPECT_EQ(HitpointsLost(owner), 0);
    EXPECT_TRUE(shadow.MainCell());
}

}  // namespace
}  // namespace quib
