#include "battle/elements/props/DoorElement.h"

#include "battle/enemies/glitches/GlitchElement.h"
#include "battle/flow/HeroTest.h"

namespace quib {
namespace {

TEST_F(HeroTest, ALockedDoorRemembersWhatItWasTold) {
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

}  // namespace
}  // namespace quib
