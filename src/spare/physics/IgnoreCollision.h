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

/// The object of the body that it moves with, or its own.
Object& PhysicsRoot(const Collider& collider);
/// The active ones that move with it.
std::vector<Collider*> AttachedColliders(const Body& body);

/// What is meant by a collider, a body or an object: of a body all its colliders, of an object without one
/// the first.
struct CollidersOf {
    CollidersOf(Collider* collider);
    CollidersOf(const Body* body);
    CollidersOf(const Object* object);

    std::vector<Collider*> all;
};

/// Lets colliders go through each other, for a time or until told otherwise:
///
///     IgnoreCollision::For(&thrower, &ball, 0.5f);
class IgnoreCollision : public WorldPart {
public:
    static constexpr float always = std::numeric_limits<float>::infinity();

    IgnoreCollision();

    /// Seconds of the game's time, counted from now on for those ignored already.
    static void For(const CollidersOf& one, const CollidersOf& other, float forTime = always);
    static void Nomore(const CollidersOf& one, const CollidersOf& other);
    /// Whether all of one ignore all of the other; also true if there are none.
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
