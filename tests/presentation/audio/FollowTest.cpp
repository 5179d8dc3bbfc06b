/*
 * Moves a target and checks that the listener is at its place one frame later, and that a second
 * listener removes itself.
 */
#include "engine/EngineTest.h"
#include "presentation/audio/FollowListener.h"

namespace quib {
namespace {

using FollowTest = EngineTest;

TEST_F(FollowTest, TheListenerGoesWhereTheGamePlays) {
    auto& ears = Make<FollowListener>();
    Object& hero = Object::Create("hero");
    hero.transform.SetLocalPosition({5, 1, 0});
    ears.target = &hero;
    RunFrames(1);
    EXPECT_EQ(ears.Owner().transform.WorldPosition().x, 5);
    // The Ref becomes empty when its component is destroyed, which shows that the newcomer went
    // and the first stayed.
    Ref<FollowListener> second = &Make<FollowListener>();
    RunFrames(1);
    EXPECT_FALSE(second);
    EXPECT_EQ(FollowListener::Main(), &ears);
}

}  // namespace
}  // namespace quib
