#pragma once

#include <limits>
#include <vector>

#include "core/Engine.h"
#include "engine/frame/World.h"
#include "engine/references/Ref.h"

namespace engine {
class Body;
class Collider;
class Object;
}  // namespace engine

namespace quib {

/// The object of the collider's body, or its own if it has none.
Object& PhysicsRoot(const Collider& collider);
/// All active colliders of the body.
std::vector<Collider*> AttachedColliders(const Body& body);

/// The colliders meant by a collider, a body or an object: all of a body's, or the first one of an object
/// without a body.
struct CollidersOf {
    CollidersOf(Collider* collider);
    CollidersOf(const Body* body);
    CollidersOf(const Object* object);

    std::vector<Collider*> all;
};

/// Lets colliders pass through each other, for a time or until revoked:
///
///     IgnoreCollision::For(&thrower, &ball, 0.5f);
class IgnoreCollision : public WorldPart {
public:
    static constexpr float always = std::numeric_limits<float>::infinity();

    IgnoreCollision();

    /// In seconds of game time. Restarts the time for pairs that are already ignored.
    static void For(const CollidersOf& one, const CollidersOf& other, float forTime = always);
    static void Nomore(const CollidersOf& one, const CollidersOf& other);
    /// Whether every pair is ignored. True if there are no colliders.
    static bool Ignores(const CollidersOf& one, const CollidersOf& other);
    static std::vector<Collider*> IgnoredBy(const Collider* collider);

private:
    struct IgnorePair {
        bool Is(const Collider* one, const Collider* other) const {
            return (collider1 == one && collider2 == other) || (collider1 == other && collider2 == one);
        }
        Ref<Collider> collider1;
        Ref<Collider> collider2;
        double until;
    };

    void Update();
    void Remove(const Collider* one, const Collider* other);

    std::vector<IgnorePair> ignored;
};

}  // namespace quib
