/*
 * Checks how requests for the speed of time compete. Each belongs to an owner and has a scale and
 * a priority: the highest priority wins, then the latest request, and without any the scale is 1.
 * Owners are tracked objects, so a request ends with its owner even if nobody withdraws it.
 */
#include "core/time/TimeManager.h"

#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

struct Owner : Tracked {};

class TimeManagerTest : public EngineTest {
protected:
    double Scale() const { return world.time.Scale(); }
};

TEST_F(TimeManagerTest, TheStrongestRequestHolds) {
    Owner menu, slowMotion;
    TimeManager::SetTimeScale(menu, 0, 100);
    TimeManager::SetTimeScale(slowMotion, 0.25f, 0);
    EXPECT_EQ(Scale(), 0);
    EXPECT_TRUE(TimeManager::ResetTimeScale(menu));
    EXPECT_EQ(Scale(), 0.25);
    EXPECT_TRUE(TimeManager::ResetTimeScale(slowMotion));
    EXPECT_EQ(Scale(), 1);
    // The result tells whether there was a request to withdraw.
    EXPECT_FALSE(TimeManager::ResetTimeScale(slowMotion));
}

TEST_F(TimeManagerTest, AmongEqualsTheLatestHolds) {
    Owner first, second;
    TimeManager::SetTimeScale(first, 0.5f, 0);
    TimeManager::SetTimeScale(second, 2, 0);
    EXPECT_EQ(Scale(), 2);
    // Asking again, even for the same scale, makes the request the latest.
    TimeManager::SetTimeScale(first, 0.5f, 0);
    EXPECT_EQ(Scale(), 0.5);
}

TEST_F(TimeManagerTest, RequestsOfTheDeadAreForgotten) {
    Owner living;
    {
        // Both owners die without withdrawing, and both have a higher priority than the one that
        // follows. It can win only if neither of them counts any more.
        Owner dying[2];
        TimeManager::SetTimeScale(dying[0], 0, 100);
        TimeManager::SetTimeScale(dying[1], 3, 50);
    }
    TimeManager::SetTimeScale(living, 1.5f, -1);
    EXPECT_EQ(Scale(), 1.5);
}

class Freezer : public Component {
protected:
    // Is never withdrawn by the component itself, so only its destruction can end it.
    void OnEnabled() override { TimeManager::SetTimeScale(*this, 0, 100); }
    BOOST_DESCRIBE_CLASS(Freezer, (Component), (), (), ())
};
REGISTER_COMPONENT(Freezer)

class FrozenSceneTest : public FileTest {};

TEST_F(FrozenSceneTest, TimeRunsOnWhenTheSceneThatStoppedItIsGone) {
    Write("cold.json", R"([{"name": "ice", "components": [{"class": "Freezer"}]}])");
    world.scenes.Load("cold.json");
    RunFrames(2);
    EXPECT_EQ(world.time.Scale(), 0);
    world.scenes.Unload("cold.json");
    RunFrames(2);
    // Nobody makes a new request after the unloading, so the scale has to recover by itself.
    EXPECT_EQ(world.time.Scale(), 1);
}

}  // namespace
}  // namespace quib
