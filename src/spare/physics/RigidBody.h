#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/references/Ref.h"

namespace engine {
class Collider;
}

class b2Body;
class b2Joint;

namespace quib {

/// How much of a thing moves by itself: nothing, only what it is told, or all.
enum class BodyType { Static, Kinematic, Dynamic };
BOOST_DESCRIBE_ENUM(BodyType, Static, Kinematic, Dynamic)

/// Falls, bounces and is pushed, with all colliders on its object and below it:
///
///     {"name": "Floor", "components": [{"class": "BoxCollider", "size": [9, 1]},
///                                      {"class": "RigidBody", "type": "Static"}]}
///
/// Only those that have one of these meet each other here; areas, triggers and rays are the engine's Physics.
/// A Body beside it is moved along. Outlines that bend inwards count as if a string were tied round them.
class RigidBody : public Component {
public:
    static constexpr int order = 10;  // after its colliders

    glm::vec2 Velocity() const;
    void SetVelocity(glm::vec2 value);
    /// Pushes it as if it were struck there.
    void AddImpulse(glm::vec2 impulse, glm::vec2 worldPoint);
    /// Turns it, and keeps it so.
    void SetFrozenRotation(float degrees);

    BodyType type = BodyType::Dynamic;
    bool isRotationFrozen = false;
    float drag = 0, angularDrag = 0.05f;  // what the air takes a second
    float friction = 0.4f, bounce = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class RigidWorld;
    friend class RigidJoint;

    b2Body* body = nullptr;                // while it is enabled
    std::vector<Ref<Collider>> colliders;  // of its parts

    BOOST_DESCRIBE_CLASS(RigidBody, (Component),
                         (type, isRotationFrozen, drag, angularDrag, friction, bounce), (), ())
};

/// Two bodies touch.
struct Collision {
    Ref<RigidBody> other;
    std::vector<glm::vec2> points;
    glm::vec2 normal;  // away from the other one

    glm::vec2 AverageContactPoint() const;
};

/// Components beside a RigidBody that want to hear what it runs into implement this. Told after each step.
struct CollisionHandler {
    virtual void OnCollisionBegun(const Collision& collision) = 0;
    virtual void OnCollisionStays(const Collision&) {}
    virtual void OnCollisionEnded(const Collision&) {}
};

enum class JointKind { Hinge, Rope, Fixed };
BOOST_DESCRIBE_ENUM(JointKind, Hinge, Rope, Fixed)

/// Ties the RigidBody beside it to another one, as they stand when it is enabled. A rope may be a spring:
/// then it swings so many times a second.
class RigidJoint : public Component {
public:
    static constexpr int order = 20;

    Ref<RigidBody> connected;
    JointKind kind = JointKind::Hinge;
    glm::vec2 anchor{0};  // as its object sees it
    float swingsPerSecond = 0;

    bool IsTied() const { return joint; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class RigidWorld;

    b2Joint* joint = nullptr;  // until one of the two goes

    BOOST_DESCRIBE_CLASS(RigidJoint, (Component), (connected, kind, anchor, swingsPerSecond), (), ())
};

}  // namespace quib
