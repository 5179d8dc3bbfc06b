#include "battle/elements/props/DoorElement.h"

#include "battle/enemies/glitches/GlitchElement.h"
#include "battle/flow/HeroTest.h"
#include "battle/grid/field/GridTraversal.h"

namespace quib {
namespace {

using DoorElementTest = HeroTest;

TEST_F(DoorElementTest, ALockedDoorRemembersWhatItWasTold) {
    auto& door = Place<DoorElement>({4, 4});
    auto tell = [&](bool open) {
        TriggerSignal signal{{}, open};
        door.Receive(signal);
    };
    EXPECT_FALSE(guest->CanTraverseCell(At({4, 4})));
    auto& glitch = Object::Create("glitch", &grid->Owner()).Add<GlitchElement>([](GlitchElement& glitch) {
        glitch.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 1; });
    });
    At({4, 4}).AddElement(glitch);
    tell(true);
    EXPECT_FALSE(door.IsOpen()) << "an illusion hides it";
    glitch.ReceiveAttack({.damage = 1, .damageType = DamageType::CleanGlitch});
    RunSeconds(1);
    EXPECT_TRUE(door.IsOpen());
    EXPECT_TRUE(guest->CanTraverseCell(At({4, 4})));
}

TEST_F(DoorElementTest, WhoStandsInADoorThatClosesIsPutOutOfIt) {
    auto& door = Place<DoorElement>({2, 3});
    const auto tell = [&](bool open) {
        TriggerSignal signal{{}, open};
        door.Receive(signal);
    };
    tell(true);
    Plan(*quib, {{0, 1}});
    EndTurn();
    ASSERT_EQ(quib->MainCell(), &At({2, 3}));
    tell(false);
    RunSeconds(1);
    EXPECT_EQ(GridTraversal::ManhattanDistance(quib->MainCell()->coords, {2, 3}), 1);
}

}  // namespace
}  // namespace quib
