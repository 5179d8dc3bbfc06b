/*
 * Tests bodies that fall, collide, hang on joints and are dragged, seen through the places of
 * their objects over time. The fixture has a static floor and a ball that gets its body only in
 * the tests, so that each can first set up what the body needs. Callbacks of a state machine tell
 * about collisions. The expected places follow from plain geometry, with some tolerance for the
 * simulation.
 */
#include "spare/physics/RigidBody.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/EngineTest.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Devices.h"
#include "engine/input/Fingers.h"
#include "engine/physics/ShapeColliders.h"
#include "spare/objects/StateMachine.h"
#include "spare/physics/IgnoreCollision.h"
#include "spare/physics/RigidbodyDragger.h"

namespace quib {
namespace {

/// A floor with its surface at 0, and a ball of radius 0.5 above it.
class RigidBodyTest : public EngineTest {
protected:
    RigidBodyTest() {
        // The box is 1 high and its middle is at -0.5, so it reaches from -1 to 0.
        floor.Add<BoxCollider>([](BoxCollider& box) { box.size = {20, 1}, box.offset = {0, -0.5f}; });
        floor.Add<RigidBody>([](RigidBody& body) { body.type = BodyType::Static; });
        // The depth of 7 differs from the floor's 0. It neither keeps the two from meeting nor
        // changes as the ball falls.
        ball.transform.SetLocalPosition({0, 2, 7});
        ball.Add<CircleCollider>();
    }
    glm::vec3 Place() const { return ball.transform.WorldPosition(); }

    Object& floor = Object::Create("floor");
    Object& ball = Object::Create("ball");
};

TEST_F(RigidBodyTest, FallsAndTellsWhatItMeets) {
    ball.Add<RigidBody>();
    auto& machine = ball.Add<StateMachine>();
    std::string said;
    Collision met;
    machine.Transition(
        {.Name = "free",
         .CollisionEnter = [&](const Collision& collision) { said += "in ", met = collision; },
         .CollisionStay = [&](const Collision&) { said += said.ends_with("on ") ? "" : "on "; },
         .CollisionExit = [&](const Collision&) { said += "out "; }});
    RunSeconds(0.3);
    EXPECT_LT(Place().y, 1.9f);
    EXPECT_EQ(said, "");
    RunSeconds(1);
    // The ball rests with its middle one radius above the surface.
    EXPECT_NEAR(Place().y, 0.5f, 0.03f);
    EXPECT_EQ(Place().z, 7) << "it stays in its plane";
    EXPECT_EQ(met.other, floor.Get<RigidBody>());
    EXPECT_NEAR(met.AverageContactPoint().y, 0, 0.03f);
    // Seen from the ball, the normal points up, away from the floor.
    EXPECT_NEAR(met.normal.y, 1, 0.001f);
    ball.Get<RigidBody>()->SetVelocity({0, 5});
    RunSeconds(0.2);
    EXPECT_EQ(said, "in on out ");
    floor.SetActive(false);
    RunSeconds(2);
    EXPECT_LT(Place().y, -5);
}

TEST_F(RigidBodyTest, FallsThroughWhatItIgnores) {
    // A second circle at the same place belongs to the ball's body. Ignoring the floor has to
    // cover it as well, or it would hold the ball up.
    Make<CircleCollider>("bump", &ball);
    ball.Add<RigidBody>();
    RunSeconds(4);  // the ball is asleep by now
    EXPECT_GT(Place().y, 0.4f);
    // This also has to wake the ball, since a sleeping body would stay where it is.
    IgnoreCollision::For(&ball, &floor, 0.5f);
    RunSeconds(0.7);
    EXPECT_LT(Place().y, -1);
}

TEST_F(RigidBodyTest, OneBelowAnotherMovesByItself) {
    ball.transform.SetLocalPosition({0, 20, 0});
    Object& small = Make<CircleCollider>("small", &ball).Owner();
    small.transform.SetLocalPosition({3, 0, 0});
    auto& body = small.Add<RigidBody>();
    ball.Add<RigidBody>();
    body.SetVelocity({1, 0});
    RunSeconds(1);
    EXPECT_NEAR(Place().x, 0, 0.001f) << "they don't touch";
    // Both fall alike, so the distance grows just by the small one's own speed: 3 + 1 = 4. If it
    // were also carried along by its parent, it would fall twice and end up lower.
    EXPECT_LT(glm::distance(small.transform.WorldPosition(), Place() + glm::vec3(4, 0, 0)), 0.001f);
}

TEST_F(RigidBodyTest, FollowsAFingerButNotThroughTheFloor) {
    ball.Add<RigidBody>();
    world.Part<Fingers>();
    const Camera& camera = Make<Camera>("camera");
    const auto onScreen = [&](glm::vec2 place) { return glm::vec2(camera.WorldToScreen({place, 0})); };
    auto& devices = world.Part<Devices>();
    RunSeconds(1);
    devices.FingerDown(0, onScreen({0, 0.5f}));
    RunFrames(1);
    // The point lies inside the floor, whose body is static and can't be dragged.
    EXPECT_FALSE(RigidbodyDragger::StartAtScreenPoint({}, onScreen({0, -0.5f}))) << "the floor stays";
    ASSERT_TRUE(RigidbodyDragger::StartAtScreenPoint({}, onScreen({0, 0.5f})));
    devices.FingerMoved(0, onScreen({2, 2}));
    RunSeconds(2);
    EXPECT_NEAR(Place().x, 2, 0.1f);
    EXPECT_NEAR(Place().y, 2, 0.1f);
    // While it is dragged the body has a stronger angular drag. The old value of 0.05 has to come
    // back when the finger goes up.
    EXPECT_EQ(ball.Get<RigidBody>()->angularDrag, 5);
    // The finger goes below the floor, but the ball stops at its radius of 0.5: it is pulled and
    // still collides on the way.
    devices.FingerMoved(0, onScreen({2, -3}));
    RunSeconds(2);
    EXPECT_NEAR(Place().y, 0.5f, 0.1f);
    devices.FingerUp(0, onScreen({2, -3}));
    RunFrames(2);
    EXPECT_EQ(ball.Get<RigidBody>()->angularDrag, 0.05f) << "its own again";
}

TEST_F(RigidBodyTest, ADraggedBodyTurnsBackTheShorterWay) {
    ball.Add<RigidBody>();
    ball.transform.SetLocalAngles({0, 0, 170});
    const auto hold = [](RigidbodyDragger::DragInstance&) { return true; };
    RigidbodyDragger::Start({.rotationSpring = 1, .onUpdate = hold}, ball, Place());
    // From 170 to -170 is a step of 20 degrees over the half turn. The way back is -20, not +340,
    // so the speed must be negative.
    ball.transform.SetLocalAngles({0, 0, -170});
    RunFrames(5);
    EXPECT_LT(ball.Get<RigidBody>()->AngularVelocity(), 0);
}

TEST_F(RigidBodyTest, HangsOnOthersUntilTheyGo) {
    Object& hook = Object::Create("hook");
    hook.transform.SetLocalPosition({0, 5, 0});
    hook.Add<RigidBody>([](RigidBody& body) { body.type = BodyType::Static; });
    ball.transform.SetLocalPosition({2, 5, 0});
    ball.Add<RigidBody>();
    auto& joint = ball.Add<RigidJoint>([&](RigidJoint& one) {
        one.connected = hook.Get<RigidBody>();
        one.kind = JointKind::Rope;
    });
    float lowest = 5;
    for (int i = 0; i < 100; ++i) {
        RunFrames(1);
        lowest = std::min(lowest, Place().y);
        // The rope is as long as the two are apart at the start, which is 2, and stays taut
        // through the whole swing. The lowest point is therefore 5 - 2 = 3.
        ASSERT_NEAR(glm::distance(Place(), glm::vec3(0, 5, 0)), 2, 0.05f);
    }
    EXPECT_NEAR(lowest, 3, 0.1f) << "it swings";
    hook.Destroy();
    RunSeconds(1.5);
    // Losing the hook unties the joint, and the ball falls to the floor. That isn't an error, as
    // the only message below is about the joint that never had a second body.
    EXPECT_FALSE(joint.IsTied());
    EXPECT_NEAR(Place().y, 0.5f, 0.05f);
    Object::Create("alone").Add<RigidJoint>();
    EXPECT_EQ(TakeErrors(), "alone: a joint needs two bodies\n");
}

TEST_F(RigidBodyTest, TurnsOnAHingeAndKeepsItsPlaceIfFixed) {
    const auto hang = [&](JointKind kind, float x) -> const Transform& {
        Object &hook = Object::Create("hook"), &arm = Object::Create("arm");
        hook.transform.SetLocalPosition({x, 5, 0});
        hook.Add<RigidBody>([](RigidBody& body) { body.type = BodyType::Static; });
        arm.transform.SetLocalPosition({x + 2, 5, 0});
        arm.Add<CircleCollider>();
        arm.Add<RigidBody>();
        arm.Add<RigidJoint>([&](RigidJoint& joint) {
            joint.connected = hook.Get<RigidBody>();
            joint.kind = kind;
            // In the arm's own space this is the place of the hook, 2 to the left of the arm.
            joint.anchor = {-2, 0};
        });
        return arm.transform;
    };
    // The second pair stands 10 further right, out of reach of the arm that swings.
    const Transform &turning = hang(JointKind::Hinge, 0), &fixed = hang(JointKind::Fixed, 10);
    float lowest = 5;
    for (int i = 0; i < 100; ++i) {
        RunFrames(1);
        lowest = std::min(lowest, turning.WorldPosition().y);
        // The arm's anchor must stay on the hook while the arm turns around it. The fixed arm
        // keeps its place at 10 + 2 = 12.
        ASSERT_NEAR(glm::distance(turning.ToWorld({-2, 0, 0}), glm::vec3(0, 5, 0)), 0, 0.05f);
        ASSERT_NEAR(glm::distance(fixed.WorldPosition(), glm::vec3(12, 5, 0)), 0, 0.05f);
    }
    EXPECT_NEAR(lowest, 3, 0.1f);
}

TEST_F(RigidBodyTest, AFrozenOneDoesNotTurn) {
    auto& body = ball.Add<RigidBody>();
    auto turn = [&] {
        // Pushes to the right at the top of the ball, which turns it clockwise, so the angle
        // becomes negative.
        body.AddImpulse({0.3f, 0}, glm::vec2(Place()) + glm::vec2(0, 0.5f));
        RunSeconds(0.3);
        return glm::degrees(glm::eulerAngles(ball.transform.WorldRotation()).z);
    };
    EXPECT_LT(turn(), -5);
    body.SetFrozenRotation(15);
    // The same push no longer turns it: the body keeps the angle it was frozen at.
    EXPECT_NEAR(turn(), 15, 0.1f);
}

}  // namespace
}  // namespace quib
