#include <glm/geometric.hpp>

#include "app/WholeGameTest.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Devices.h"

namespace quib {
namespace {

/// A battle in the hands of somebody. Quib stands at (0, 2), a monster at (2, 1), and Zendri's hat before
/// Quib's feet.
class BattleByHandTest : public WholeGameTest {
protected:
    void SetUp() override {
        level.blueprint.path = "levels/heroes/zendri.json";
        ASSERT_NO_FATAL_FAILURE(StartInLevel(level));
        run->RunFrames(100);
        ASSERT_EQ(Battleground::Current().CurrentPhase(), Phase::PlayerPlanification);
    }
    PlayerElement& Quib() { return *Battleground::Current().QuibPlayer(); }
    Devices& Told() { return run->world.Part<Devices>(); }
    static glm::vec2 PlaceOf(glm::ivec2 coords) {
        return Camera::Main()->WorldToScreen(
            Battleground::Current().CurrentGrid()->WorldPointForCell(coords));
    }

    BattleLevel level;
};

TEST_F(BattleByHandTest, AFingerPullsHimToAMonsterAndTheGroundStaysUnderIt) {
    const glm::vec2 body(0, 50), start = PlaceOf({0, 2}) + body, monster = PlaceOf({2, 1}) + body;
    Told().FingerDown(0, start);
    run->RunFrames(1);
    EXPECT_TRUE(Camera::Main()->Owner().Find("Finger")) << "it was felt";
    for (int i = 1; i <= 20; ++i) {
        Told().FingerMoved(0, start + (monster - start) * (float(i) / 20));
        run->RunFrames(1);
    }
    run->RunFrames(10);
    EXPECT_LT(glm::distance(PlaceOf({2, 1}) + body, monster), 1);
    Told().FingerUp(0, monster);
    run->RunFrames(5);
    EXPECT_EQ(Quib().GhostOrOwnCell()->coords, glm::ivec2(2, 2));
    EXPECT_EQ(Quib().GhostOrOwnDirection(), glm::ivec2(0, -1));
    EXPECT_TRUE(Quib().IsReadyToAttack());
}

TEST_F(BattleByHandTest, AStickMakesOneStepHoweverSlowlyItIsTiltedAndGoesOnIfItIsHeld) {
    for (float tilt : {0.2f, 0.4f, 0.6f, 0.8f, 1.0f, 0.9f}) {
        Told().Set(GamepadControl::LeftStick, glm::vec2(0.82f, -0.57f) * tilt);
        run->RunFrames(1);
    }
    EXPECT_EQ(Quib().plan.PathLength(), 2);
    run->RunFrames(35);
    EXPECT_EQ(Quib().plan.PathLength(), 5);
    Told().Set(GamepadControl::LeftStick, {0, 0});
    run->RunFrames(40);
    EXPECT_FALSE(Quib().plan.IsPlanning());
}

}  // namespace
}  // namespace quib
