#include "engine/EngineTest.h"
#include "presentation/audio/FollowListener.h"
#include "presentation/audio/FollowTransform.h"

namespace quib {
namespace {

using FollowTest = EngineTest;

TEST_F(FollowTest, AnObjectStaysOnAnotherUntilThatGoes) {
    struct Mourner : Tracked {
        void Lost() { ++losses; }
        int losses = 0;
    } mourner;
    auto& following = world.Part<FollowTransform>();
    Object& mark = Object::Create("mark");
    Object& hero = Object::Create("hero");
    Object& other = Object::Create("other");
    following.Start(mark, hero, {0, 2, 0}, &mourner, &Mourner::Lost);
    following.Start(other, hero);
    hero.transform.SetLocalPosition({5, 1, 0});
    hero.transform.SetLocalAngle(90);
    RunFrames(1);
    EXPECT_NEAR(mark.transform.WorldPosition().x, 3, 1e-5);
    EXPECT_EQ(other.transform.WorldPosition().x, 5);
    following.Stop(other, hero);
    hero.transform.SetLocalPosition({7, 1, 0});
    RunFrames(1);
    EXPECT_EQ(other.transform.WorldPosition().x, 5);
    hero.Destroy();
    RunFrames(3);
    EXPECT_EQ(mourner.losses, 1);
}

TEST_F(FollowTest, TheListenerGoesWhereTheGamePlays) {
    auto& ears = Make<FollowListener>();
    Object& hero = Object::Create("hero");
    hero.transform.SetLocalPosition({5, 1, 0});
    ears.target = &hero;
    RunFrames(1);
    EXPECT_EQ(ears.Owner().transform.WorldPosition().x, 5);
    Ref<FollowListener> second = &Make<FollowListener>();
    RunFrames(1);
    EXPECT_FALSE(second);
    EXPECT_EQ(FollowListener::Main(), &ears);
}

}  // namespace
}  // namespace quib
