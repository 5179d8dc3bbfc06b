/*
 * Tests helpers around physics: pairs and groups of colliders that ignore each other, movers that
 * follow waves, and bodies pulled along by a finger. The fixture puts a ball and a gate at the
 * same place, so they overlap from the start. The gate counts what is inside, and ignoring shows
 * as a count that goes down without anything having moved. The tests of groups and waves load
 * their objects from scene files.
 */
#include "engine/FileTest.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Devices.h"
#include "engine/input/Fingers.h"
#include "engine/physics/OverlapHandler.h"
#include "engine/physics/Physics.h"
#include "engine/physics/ShapeColliders.h"
#include "engine/scenes/Scenes.h"
#include "spare/physics/CollisionGroup.h"
#include "spare/physics/IgnoreCollision.h"
#include "spare/physics/RigidbodyDragger.h"
#include "spare/physics/SineMover.h"

namespace quib {
namespace {

class Gate : public Component, public OverlapHandler {
public:
    // Counting up and down shows a begin or an end that is missing or comes twice.
    void OnOverlapBegun(Collider&) override { ++inside; }
    void OnOverlapEnded(Collider&) override { --inside; }
    int inside = 0;
    BOOST_DESCRIBE_CLASS(Gate, (Component), (), (), ())
};
REGISTER_COMPONENT(Gate)

/// A ball lies inside a gate.
class PhysicsHelpersTest : public FileTest {
protected:
    void SetUp() override {
        // The gate has no body, so the ball brings the one that is in play between the two.
        ball.Add<Body>();
        round = &ball.Add<CircleCollider>();
        trigger = &place.Add<CircleCollider>([](CircleCollider& collider) { collider.isTrigger = true; });
        gate = &place.Add<Gate>();
    }

    Object& ball = Object::Create("ball");
    Object& place = Object::Create("gate");
    CircleCollider* round;
    CircleCollider* trigger;
    Gate* gate;
};

TEST_F(PhysicsHelpersTest, CollidersIgnoreEachOtherForATime) {
    RunFrames(1);
    EXPECT_EQ(gate->inside, 1);
    IgnoreCollision::For(&ball, trigger);
    // The pair is the same whichever side is named first, and the later call counts. The one above
    // has no end, so without this one the gate would still be empty after 0.6 seconds.
    IgnoreCollision::For(trigger, &ball, 0.5f);
    // An object stands for the colliders on it, so the gate's object is as good as its trigger.
    EXPECT_TRUE(IgnoreCollision::Ignores(round, &place));
    EXPECT_EQ(IgnoreCollision::IgnoredBy(trigger), std::vector<Collider*>{round});
    RunSeconds(0.4);
    EXPECT_EQ(gate->inside, 0);
    RunSeconds(0.2);
    EXPECT_EQ(gate->inside, 1);
    EXPECT_FALSE(IgnoreCollision::Ignores(round, trigger));
    // No collider at all counts as ignored.
    EXPECT_TRUE(IgnoreCollision::Ignores(round, static_cast<Collider*>(nullptr)));

    IgnoreCollision::For(&ball, &place);
    RunSeconds(1);
    // Without a time the pair is ignored until Nomore, which again takes the two in either order.
    EXPECT_EQ(gate->inside, 0);
    IgnoreCollision::Nomore(&place, &ball);
    RunFrames(1);
    EXPECT_EQ(gate->inside, 1);
}

TEST_F(PhysicsHelpersTest, GroupsIgnoreEachOther) {
    Write("ghost.json", R"([{"name": "ghost", "components": [{"class": "Body"},
                             {"class": "CollisionGroup", "ignoreGroups": "Doors, gates"}],
                             "children": [{"name": "sheet", "components": [{"class": "CircleCollider"}]}]}])");
    CollisionGroup::Register("Gates", {trigger});
    // With the ball switched off, just the ghost's sheet can be counted by the gate.
    ball.SetActive(false);
    world.scenes.Load("ghost.json");
    RunFrames(2);
    auto* ghost = world.scenes.FindFirst<CollisionGroup>();
    ASSERT_TRUE(ghost);
    EXPECT_EQ(gate->inside, 0);
    auto& late = place.Add<CircleCollider>([](CircleCollider& collider) { collider.isTrigger = true; });
    // The ghost is already loaded, and still ignores a collider that joins the group later. Names
    // of groups are compared regardless of case.
    CollisionGroup::Register("gates", {&late});
    RunFrames(1);
    EXPECT_EQ(gate->inside, 0);
    ghost->SetEnabled(false);
    RunFrames(1);
    // One sheet now overlaps two triggers of the gate, which makes 2.
    EXPECT_EQ(gate->inside, 2);
}

TEST_F(PhysicsHelpersTest, AGroupThatIgnoredItselfCollidesAgain) {
    Write("swarm.json", R"([{"name": "swarm", "components": [{"class": "CollisionGroup",
                             "groupName": "bees", "ignoreGroups": "bees"}], "children": [
                                 {"name": "one", "components": [{"class": "CircleCollider"}]},
                                 {"name": "other", "components": [{"class": "CircleCollider"}]}]}])");
    world.scenes.Load("swarm.json");
    RunFrames(1);
    auto& swarm = *world.scenes.FindFirst<CollisionGroup>();
    const auto bees = swarm.Owner().AllInChildren<Collider>();
    EXPECT_TRUE(world.Part<Physics>().AreIgnored(*bees[0], *bees[1]));
    swarm.SetEnabled(false);
    // Switching the group off takes effect at once, as no frame runs in between. The pair lies
    // within one group, so both sides of it are the same group.
    EXPECT_FALSE(world.Part<Physics>().AreIgnored(*bees[0], *bees[1]));
}

TEST_F(PhysicsHelpersTest, WavesGoThereAndBack) {
    Write("float.json",
          R"([{"name": "buoy", "position": [2, 0], "components": [{"class": "SineMover", "waves": [
                             {"axis": [0, 1, 0], "amplitude": 1, "speed": 4},
                             {"axis": [1, 0, 0], "amplitude": 0, "speed": 1}]}]},
                        {"name": "barrel", "components": [{"class": "Body"}, {"class": "SineMover", "waves": [
                             {"axis": [0, 1, 0], "amplitude": 1, "speed": 4}]}]}])");
    world.scenes.Load("float.json");
    RunFrames(1);
    const Transform& buoy = world.scenes.FindObject("buoy")->transform;
    const Transform& barrel = world.scenes.FindObject("barrel")->transform;
    float highest = 0;
    for (int i = 1; i < 50; ++i) {
        RunFrames(1);
        highest = std::max(highest, buoy.WorldPosition().y);
        // The buoy has no body and the barrel has one, yet their heights must agree after each
        // frame, not just at the end.
        ASSERT_NEAR(barrel.WorldPosition().y, buoy.WorldPosition().y, 0.001f) << "in steps instead of frames";
    }
    // The wave reaches its amplitude of 1 on the way and is back at 0 after 50 frames, counting
    // the one before the loop.
    EXPECT_NEAR(highest, 1, 0.01f);
    EXPECT_NEAR(buoy.WorldPosition().y, 0, 0.001f);
    // A wave of amplitude 0 must leave the place exactly as it was. A result that is not a number
    // would fail here too, since it equals nothing.
    EXPECT_EQ(buoy.WorldPosition().x, 2);
}

TEST_F(PhysicsHelpersTest, ABodyHangsOnTheFingerAsOnASpring) {
    auto& devices = world.Part<Devices>();
    world.Part<Fingers>();
    auto& camera = Make<Camera>("camera");
    const glm::vec2 middle = camera.WorldToScreen({0, 0, 0});
    const glm::vec2 right = camera.WorldToScreen({3, 0, 0});
    // Neither the ball nor the gate is at this place, so there is nothing to drag.
    EXPECT_FALSE(RigidbodyDragger::StartAtScreenPoint({}, right));
    devices.FingerDown(0, middle);
    RunFrames(1);
    int ends = 0;
    RigidbodyDragger::DragConfig config;
    config.onEnd = [&](RigidbodyDragger::DragInstance&) { ++ends; };
    // The gate's trigger covers the same point but has no body; it is the ball that follows.
    EXPECT_TRUE(RigidbodyDragger::StartAtScreenPoint(config, middle));
    devices.FingerMoved(0, right);
    RunFrames(2);
    // After two frames the ball is on its way but not there, so it is pulled and not simply
    // placed. Two seconds later it has settled.
    EXPECT_GT(ball.transform.WorldPosition().x, 0);
    EXPECT_LT(ball.transform.WorldPosition().x, 3);
    RunSeconds(2);
    EXPECT_NEAR(ball.transform.WorldPosition().x, 3, 0.01f);
    devices.FingerUp(0, right);
    RunFrames(2);
    EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace quib
