/*
 * Runs Box2D behind the RigidBody and RigidJoint components. RigidWorld holds one b2World per
 * World and, on each step, pushes moved transforms into it, advances it, writes the results back
 * to the objects and then tells the CollisionHandlers what began, stayed or ended. Enabling a
 * component creates its Box2D counterpart and disabling destroys it, so the pointers are null in
 * between. User data leads back from Box2D: a body or joint to its component, a fixture to an
 * index in the colliders of its RigidBody. A joint needs both bodies to exist when it is enabled.
 */
#include "spare/physics/RigidBody.h"

#include <box2d/box2d.h>

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "core/math/Vectors.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace quib {

REGISTER_COMPONENT(RigidBody)
REGISTER_COMPONENT(RigidJoint)

static b2Vec2 ToBox2d(glm::vec2 point) {
    return {point.x, point.y};
}
static glm::vec2 FromBox2d(b2Vec2 point) {
    return {point.x, point.y};
}
// In radians, and without full turns: a body that has turned to 3.5 reads back as about -2.78 from
// its transform. Compare such angles modulo a full turn, as Step does.
static float AngleOf(const Transform& transform) {
    return glm::eulerAngles(transform.WorldRotation()).z;
}

/// All bodies and their contacts.
class RigidWorld : public WorldPart, b2DestructionListener, b2ContactListener {
public:
    RigidWorld() : world({0, -9.81f}) {
        world.SetDestructionListener(this);
        world.SetContactListener(this);
        World::Current().OnStep.Subscribe(this, &RigidWorld::Step);
    }

    static b2World& Current() { return World::Current().Part<RigidWorld>().world; }
    // Relies on OnEnabled having stored the component in the body's user data, and on OnDisabled
    // destroying the body before the component goes.
    static RigidBody& BodyOf(b2Fixture& fixture) {
        return *reinterpret_cast<RigidBody*>(fixture.GetBody()->GetUserData().pointer);
    }

private:
    // One body's view of a contact. Every touching pair is stored twice, once for each side.
    // Touches outlive the step, so they hold Refs, which Notify checks before use.
    struct Touch {
        Ref<RigidBody> one;
        Collision collision;

        // Points and normal are left out on purpose: a touch stays the same one while its contact
        // points wander.
        bool IsOf(const Touch& other) const {
            return one == other.one && collision.other == other.collision.other;
        }
    };

    // Box2D calls this for joints it destroys along with a body, not for those passed to
    // DestroyJoint. Clearing the pointer keeps RigidJoint::OnDisabled from destroying the joint a
    // second time.
    void SayGoodbye(b2Joint* joint) override {
        reinterpret_cast<RigidJoint*>(joint->GetUserData().pointer)->joint = nullptr;
    }
    void SayGoodbye(b2Fixture*) override {}

    /// Colliders that ignore each other pass through each other.
    static bool IsIgnored(b2Contact& contact) {
        // The user data is the index that OnEnabled gave to the collider. The Ref can be null by
        // now, in which case the contact counts as not ignored.
        const auto colliderOf = [](b2Fixture& fixture) {
            return BodyOf(fixture).colliders[fixture.GetUserData().pointer].Get();
        };
        const Collider *one = colliderOf(*contact.GetFixtureA()), *other = colliderOf(*contact.GetFixtureB());
        return one && other && World::Current().Part<Physics>().AreIgnored(*one, *other);
    }
    // Disabling a contact lasts for the current step only, so this decides anew each time. The
    // contact still reports that it is touching, which is why FindTouches has to ask IsIgnored as
    // well.
    void PreSolve(b2Contact* contact, const b2Manifold*) override {
        if (IsIgnored(*contact)) contact->SetEnabled(false);
    }

    /// Those above others come first, since their objects carry the others along.
    template <class Call>
    void EachBody(const Call& call) {
        // Counts the object itself too: a body on a root object gets 1, one on its child 2. The
        // list is complete before the first call, so the calls don't disturb the walk through
        // Box2D's list.
        std::vector<std::pair<int, b2Body*>> all;
        for (b2Body* body = world.GetBodyList(); body; body = body->GetNext()) {
            int above = 0;
            for (const Object* object = &OwnerOf(*body); object; object = object->Parent())
                ++above;
            all.emplace_back(above, body);
        }
        std::ranges::stable_sort(all, {}, &std::pair<int, b2Body*>::first);
        for (const auto& [above, body] : all)
            call(*body, OwnerOf(*body).transform);
    }
    static Object& OwnerOf(b2Body& body) {
        return reinterpret_cast<RigidBody*>(body.GetUserData().pointer)->Owner();
    }

    void Step() {
        EachBody([](b2Body& body, const Transform& transform) {  // other code may have moved the object
            const b2Vec2 place = ToBox2d(XY(transform.WorldPosition()));
            const float angle = AngleOf(transform);
            // The tolerance absorbs rounding from the previous write-back. Without it, resting
            // bodies would be woken in every step and could never sleep. The remainder drops full
            // turns: 3.5 against -2.78 differs by about 6.28, which leaves roughly 0.
            if ((place - body.GetPosition()).Length() < 1e-4f &&
                std::abs(std::remainder(angle - body.GetAngle(), 2 * b2_pi)) < 1e-3f)
                return;
            body.SetTransform(place, angle);
            body.SetAwake(true);
        });
        // With 8 velocity and 3 position iterations. Fewer are faster, but make stacks and joints
        // softer.
        world.Step(Time::stepSeconds, 8, 3);
        // The order matters here. Say a parent moves from x = 0 to 1 and its child from 2 to 2.5:
        // the parent carries the child to 3, then the child is set to 2.5. The other way round,
        // the child would end up at 3.5.
        EachBody([](b2Body& body, Transform& transform) {
            // The simulation doesn't move static bodies. If a parent object carries one along, the
            // first pass of the next step takes its body there.
            if (body.GetType() == b2_staticBody) return;
            transform.SetWorldPosition(XY(FromBox2d(body.GetPosition()), transform.WorldPosition().z));
            transform.SetWorldRotation(glm::angleAxis(body.GetAngle(), glm::vec3(0, 0, 1)));
        });
        // Comes after the step, since Box2D forbids creating or destroying bodies while it is
        // stepping and a handler may do so by enabling or disabling components. Handlers also see
        // the new transforms this way.
        NotifyTouches();
    }

    std::vector<Touch> FindTouches() {
        std::vector<Touch> found;
        for (b2Contact* contact = world.GetContactList(); contact; contact = contact->GetNext()) {
            if (!contact->IsTouching()) continue;
            if (IsIgnored(*contact)) {  // asleep, they would rest on each other forever
                contact->GetFixtureA()->GetBody()->SetAwake(true);
                contact->GetFixtureB()->GetBody()->SetAwake(true);
                continue;
            }
            b2WorldManifold manifold;
            contact->GetWorldManifold(&manifold);
            std::vector<glm::vec2> points;
            // Only the first pointCount entries of the world manifold are filled in.
            for (int i = 0; i < contact->GetManifold()->pointCount; ++i)
                points.push_back(FromBox2d(manifold.points[i]));
            RigidBody &one = BodyOf(*contact->GetFixtureA()), &other = BodyOf(*contact->GetFixtureB());
            const glm::vec2 normal = FromBox2d(manifold.normal);  // from `one` to `other`
            // Each side gets the normal that points away from the other. For a box as `one` on a
            // floor, the manifold's normal is (0, -1): the box is told (0, 1), the floor (0, -1).
            Add(found, {&one, {&other, points, -normal}});
            Add(found, {&other, {&one, points, normal}});
        }
        return found;
    }

    /// Merges contacts, since two bodies can touch with several colliders at once.
    static void Add(std::vector<Touch>& found, const Touch& touch) {
        const auto known = std::ranges::find_if(found, [&](const Touch& one) { return one.IsOf(touch); });
        if (known == found.end()) return found.push_back(touch);
        Collision& all = known->collision;
        all.points.insert(all.points.end(), touch.collision.points.begin(), touch.collision.points.end());
        // Normals (0, 1) and (1, 0) become about (0.71, 0.71). The sum is normalized after each
        // contact, so a third one weighs as much as the first two together.
        all.normal = Normalized(all.normal + touch.collision.normal);
    }

    static void Notify(const Touch& touch, void (CollisionHandler::*call)(const Collision&)) {
        // Either body may be gone since the touch was found, even through an earlier handler. Its
        // end is then not reported to the other side.
        if (!touch.one || !touch.collision.other) return;
        const auto told = touch.one->Owner().Components();  // copied: a handler may add components
        // CollisionHandler isn't a Component, so the dynamic_cast looks for it beside the
        // Component base. Activity is checked just before each call, since an earlier handler may
        // have disabled a later one.
        for (Component* component : told)
            if (auto* handler = dynamic_cast<CollisionHandler*>(component);
                handler && component->IsActiveAndEnabled())
                (handler->*call)(touch.collision);
    }

    void NotifyTouches() {
        // FindTouches runs before the old list is replaced. If A touched B before and now touches
        // B and C, then A and B are told that it stays, A and C that it has begun. Ends are
        // reported before the rest.
        const std::vector<Touch> before = std::exchange(touches, FindTouches());
        const std::vector<Touch> now = touches;
        auto isIn = [](const std::vector<Touch>& all, const Touch& touch) {
            return std::ranges::any_of(all, [&](const Touch& one) { return one.IsOf(touch); });
        };
        for (const Touch& touch : before)
            if (!isIn(now, touch)) Notify(touch, &CollisionHandler::OnCollisionEnded);
        for (const Touch& touch : now)
            Notify(touch, isIn(before, touch) ? &CollisionHandler::OnCollisionStays
                                              : &CollisionHandler::OnCollisionBegun);
    }

    b2World world;
    std::vector<Touch> touches;
};

// Corners arrive in world space and are stored in the body's, so the body must already have its
// position and angle.
static void AddShape(b2Body& body, const Shape& shape, b2FixtureDef& definition) {
    std::vector<b2Vec2> corners;
    for (const glm::vec2 corner : shape.Corners())
        corners.push_back(body.GetLocalPoint(ToBox2d(corner)));
    b2CircleShape disc;
    b2PolygonShape polygon;
    if (corners.size() == 1) {
        disc.m_p = corners[0];
        disc.m_radius = shape.Radius();
        definition.shape = &disc;
    } else if (corners.size() > 2) {
        // Rounds up, so that the corners taken fit into Box2D's limit. With a limit of 8, 20
        // corners give a step of 3 and keep the 7 corners 0, 3, ... 18; up to 8 corners are all
        // kept.
        const size_t step = (corners.size() + b2_maxPolygonVertices - 1) / b2_maxPolygonVertices;
        std::vector<b2Vec2> some;
        for (size_t i = 0; i < corners.size(); i += step)
            some.push_back(corners[i]);
        polygon.Set(some.data(), int(some.size()));
        definition.shape = &polygon;
    } else {
        return;  // without an area, it can't collide
    }
    // Box2D copies the shape, so the local ones may go. The definition still points to them
    // afterwards and needs a new shape before its next use.
    body.CreateFixture(&definition);
}

std::vector<Collider*> AttachedColliders(const RigidBody& body) {
    std::vector<Collider*> all = body.Owner().AllInChildren<Collider>();
    // Drops colliders that belong to a RigidBody further down: a wheel with its own RigidBody adds
    // nothing to the car above it.
    std::erase_if(all, [&](const Collider* one) { return one->Owner().GetInParents<RigidBody>() != &body; });
    return all;
}

void RigidBody::OnEnabled() {
    const Transform& transform = Owner().transform;
    b2BodyDef definition;
    // The cast relies on BodyType listing its values in the same order as b2BodyType, so don't
    // reorder them.
    definition.type = b2BodyType(type);
    definition.position = ToBox2d(XY(transform.WorldPosition()));
    definition.angle = AngleOf(transform);
    definition.fixedRotation = isRotationFrozen;
    definition.linearDamping = drag;
    definition.angularDamping = angularDrag;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(this);
    body = RigidWorld::Current().CreateBody(&definition);
    b2FixtureDef fixture;
    // Mass therefore follows from area: a box of 2 by 3 weighs 6.
    fixture.density = 1;
    fixture.friction = friction;
    fixture.restitution = bounce;
    colliders.clear();
    for (Collider* collider : AttachedColliders(*this)) {
        if (collider->isTrigger) continue;
        // The index must equal the place the collider gets in the next line. A shape without an
        // area still takes a place, which keeps later indices right.
        fixture.userData.pointer = colliders.size();
        colliders.push_back(collider);
        AddShape(*body, collider->WorldShape(), fixture);
    }
}

void RigidBody::OnDisabled() {
    // Also destroys the fixtures and any joints on the body; SayGoodbye clears the pointers of
    // those joints. Velocities are lost, while the fields remain for the next OnEnabled.
    RigidWorld::Current().DestroyBody(std::exchange(body, nullptr));
}

glm::vec2 RigidBody::Velocity() const {
    return body ? FromBox2d(body->GetLinearVelocity()) : glm::vec2(0);
}

void RigidBody::SetVelocity(glm::vec2 value) {
    if (body) body->SetLinearVelocity(ToBox2d(value));
}

void RigidBody::AddImpulse(glm::vec2 impulse, glm::vec2 worldPoint) {
    if (body) body->ApplyLinearImpulse(ToBox2d(impulse), ToBox2d(worldPoint), true);
}

float RigidBody::AngularVelocity() const {
    return body ? body->GetAngularVelocity() : 0;
}

void RigidBody::AddTorque(float torque) {
    // Box2D clears torques after a step, so a lasting one has to be added again for each step. The
    // last argument wakes the body.
    if (body) body->ApplyTorque(torque, true);
}

void RigidBody::SetDrag(float value, float angular) {
    // The fields are set even without a body, so that the next OnEnabled uses them.
    drag = value;
    angularDrag = angular;
    if (!body) return;
    body->SetLinearDamping(drag);
    body->SetAngularDamping(angularDrag);
}

void RigidBody::SetFrozenRotation(float degrees) {
    isRotationFrozen = true;
    // Only the transform is turned here. An existing body takes over the angle at the start of the
    // next step.
    Owner().transform.SetWorldRotation(glm::angleAxis(glm::radians(degrees), glm::vec3(0, 0, 1)));
    if (body) body->SetFixedRotation(true);
}

glm::vec2 Collision::AverageContactPoint() const {
    glm::vec2 sum(0);
    for (const glm::vec2 point : points)
        sum += point;
    // Gives (0, 0) if there are no points, instead of dividing by zero.
    return points.empty() ? sum : sum / float(points.size());
}

void RigidJoint::OnEnabled() {
    const auto* own = Get<RigidBody>();
    // Without both bodies no joint is made, and IsTied stays false.
    if (!Check(own && own->body && connected && connected->body, "{0}: a joint needs two bodies",
               Owner().Path()))
        return;
    const b2Vec2 point = ToBox2d(XY(Owner().transform.ToWorld(XY(anchor, 0))));
    b2DistanceJointDef rope;
    b2WeldJointDef weld;
    b2RevoluteJointDef hinge;
    b2JointDef* definition = &hinge;
    if (kind == JointKind::Rope) {
        // The rope runs from the position of the connected body to the anchor, and their present
        // distance becomes its length.
        rope.Initialize(connected->body, own->body, connected->body->GetPosition(), point);
        if (swingsPerSecond > 0)
            b2LinearStiffness(rope.stiffness, rope.damping, swingsPerSecond, 0.1f, connected->body,
                              own->body);
        definition = &rope;
    } else if (kind == JointKind::Fixed) {
        weld.Initialize(connected->body, own->body, point);
        definition = &weld;
    } else {
        hinge.Initialize(connected->body, own->body, point);
    }
    // Must be set before CreateJoint, which copies it; SayGoodbye finds the component through it.
    definition->userData.pointer = reinterpret_cast<uintptr_t>(this);
    joint = RigidWorld::Current().CreateJoint(definition);
}

void RigidJoint::OnDisabled() {
    // The joint is already null if one of its bodies went first or if it was never tied.
    if (joint) RigidWorld::Current().DestroyJoint(std::exchange(joint, nullptr));
}

}  // namespace quib
