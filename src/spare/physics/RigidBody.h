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

/// Static bodies never move, kinematic ones only when told to, dynamic ones follow the physics.
enum class BodyType { Static, Kinematic, Dynamic };
BOOST_DESCRIBE_ENUM(BodyType, Static, Kinematic, Dynamic)

/// A rigid body made of all colliders on its object and below it, up to the next RigidBody:
///
///     {"name": "Floor", "components": [{"class": "BoxCollider", "size": [9, 1]},
///                                      {"class": "RigidBody", "type": "Static"}]}
///
/// Rigid bodies only collide with each other; areas, triggers and rays are handled by the engine's Physics. A
/// Body beside it moves along. Concave outlines are replaced by their convex hull.
class RigidBody : public Component {
public:
    static constexpr int order = 10;  // after its colliders

    glm::vec2 Velocity() const;
    void SetVelocity(glm::vec2 value);
    /// Applies an impulse at this point.
    void AddImpulse(glm::vec2 impulse, glm::vec2 worldPoint);
    /// In radians per second.
    float AngularVelocity() const;
    void AddTorque(float torque);
    /// Sets the rotation and freezes it.
    void SetFrozenRotation(float degrees);
    /// Changes the two fields of a body that already moves.
    void SetDrag(float value, float angular);

    BodyType type = BodyType::Dynamic;
    bool isRotationFrozen = false;
    float drag = 0, angularDrag = 0.05f;  // loss of speed per second
    float friction = 0.4f, bounce = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class RigidWorld;
    friend class RigidJoint;

    b2Body* body = nullptr;                // null while disabled
    std::vector<Ref<Collider>> colliders;  // one for each fixture

    BOOST_DESCRIBE_CLASS(RigidBody, (Component),
                         (type, isRotationFrozen, drag, angularDrag, friction, bounce), (), ())
};

/// All active colliders of the body, without those of bodies below it.
std::vector<Collider*> AttachedColliders(const RigidBody& body);

/// A contact between two bodies.
struct Collision {
    Ref<RigidBody> other;
    std::vector<glm::vec2> points;
    glm::vec2 normal;  // points away from the other body

    glm::vec2 AverageContactPoint() const;
};

/// Implemented by components beside a RigidBody that react to its collisions. Called after each physics step.
struct CollisionHandler {
    virtual void OnCollisionBegun(const Collision& collision) = 0;
    virtual void OnCollisionStays(const Collision&) {}
    virtual void OnCollisionEnded(const Collision&) {}
};

enum class JointKind { Hinge, Rope, Fixed };
BOOST_DESCRIBE_ENUM(JointKind, Hinge, Rope, Fixed)

/// Connects the RigidBody beside it to another one, in their positions when it is enabled. A rope can be a
/// spring with a given frequency.
class RigidJoint : public Component {
public:
    static constexpr int order = 20;

    Ref<RigidBody> connected;
    JointKind kind = JointKind::Hinge;
    glm::vec2 anchor{0};  // in the object's own space
    float swingsPerSecond = 0;

    bool IsTied() const { return joint; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class RigidWorld;

    b2Joint* joint = nullptr;  // null once one of the bodies is gone

    BOOST_DESCRIBE_CLASS(RigidJoint, (Component), (connected, kind, anchor, swingsPerSecond), (), ())
};

}  // namespace quib
