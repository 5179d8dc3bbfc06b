/*
 * Makes pairs of colliders pass through each other for a limited time. For turns off a pair's
 * collisions in Physics and notes when that ends. Update restores them after that time, and Nomore
 * does so at once. CollidersOf turns a collider, body or object into the list of colliders to
 * combine. The notes belong to the current world, and the queries read only them, so they don't
 * know of pairs set in Physics by other code.
 */
#include "spare/physics/IgnoreCollision.h"

#include <algorithm>

#include "engine/basics/Time.h"
#include "engine/objects/Object.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "spare/physics/RigidBody.h"

namespace quib {

Object& PhysicsRoot(const Collider& collider) {
    return collider.AttachedBody() ? collider.AttachedBody()->Owner() : collider.Owner();
}

std::vector<Collider*> AttachedColliders(const Body& body) {
    std::vector<Collider*> all = body.Owner().AllInChildren<Collider>();
    // Colliders further down may belong to a different body.
    std::erase_if(all, [&](const Collider* collider) { return collider->AttachedBody() != &body; });
    return all;
}

CollidersOf::CollidersOf(Collider* collider) {
    if (collider) all.push_back(collider);
}

CollidersOf::CollidersOf(const Body* body) {
    if (body) all = AttachedColliders(*body);
}

CollidersOf::CollidersOf(const Object* object) {
    if (!object) return;
    // A body brings all colliders attached to it. Without one, only a collider on the object
    // itself counts, not those below.
    if (const Body* body = object->Get<Body>())
        all = AttachedColliders(*body);
    else if (const auto* rigid = object->Get<RigidBody>())
        all = AttachedColliders(*rigid);
    else if (auto* collider = object->Get<Collider>())
        all.push_back(collider);
}

static IgnoreCollision& Instance() {
    return World::Current().Part<IgnoreCollision>();
}

IgnoreCollision::IgnoreCollision() {
    World::Current().OnFrame.Subscribe(this, &IgnoreCollision::Update);
}

void IgnoreCollision::For(const CollidersOf& one, const CollidersOf& other, float forTime) {
    // Must use the same clock as Update. A call at 10 s for 0.5 s notes 10.5.
    const double until = World::Current().time.Exact(Clock::Scaled) + forTime;
    for (Collider* first : one.all)
        for (Collider* second : other.all) {
            if (!first->Owner().IsActiveInTree() || !second->Owner().IsActiveInTree()) continue;
            World::Current().Part<Physics>().SetIgnored(*first, *second, true);
            // Replaces an earlier entry for the pair, so the last call decides the end, even if
            // that makes it sooner.
            Instance().Remove(first, second);
            Instance().ignored.push_back({first, second, until});
        }
}

void IgnoreCollision::Nomore(const CollidersOf& one, const CollidersOf& other) {
    for (Collider* first : one.all)
        for (Collider* second : other.all) {
            // Unlike For, this includes colliders of inactive objects.
            World::Current().Part<Physics>().SetIgnored(*first, *second, false);
            Instance().Remove(first, second);
        }
}

bool IgnoreCollision::Ignores(const CollidersOf& one, const CollidersOf& other) {
    // Each pair must be listed. If one side has no colliders, there is no pair to fail, and the
    // result is true.
    for (Collider* first : one.all)
        for (Collider* second : other.all)
            if (std::ranges::none_of(Instance().ignored,
                                     [&](const IgnorePair& pair) { return pair.Is(first, second); }))
                return false;
    return true;
}

std::vector<Collider*> IgnoreCollision::IgnoredBy(const Collider* collider) {
    std::vector<Collider*> others;
    for (const IgnorePair& pair : Instance().ignored) {
        // Entries whose colliders are gone remain until the next Update, so they are skipped here.
        if (!collider || !pair.collider1 || !pair.collider2) continue;
        if (pair.collider1 == collider) others.push_back(pair.collider2.Get());
        if (pair.collider2 == collider) others.push_back(pair.collider1.Get());
    }
    return others;
}

void IgnoreCollision::Update() {
    const double now = World::Current().time.Exact(Clock::Scaled);
    std::erase_if(ignored, [&](const IgnorePair& pair) {
        if (!pair.collider1 || !pair.collider2) return true;
        // The end itself still counts: a pair noted until 10.5 is ignored at 10.5 and restored at
        // the first update after it.
        if (now <= pair.until) return false;
        World::Current().Part<Physics>().SetIgnored(*pair.collider1, *pair.collider2, false);
        return true;
    });
}

void IgnoreCollision::Remove(const Collider* one, const Collider* other) {
    // Changes only the notes. For and Nomore set the pair in Physics themselves.
    std::erase_if(ignored, [&](const IgnorePair& pair) { return pair.Is(one, other); });
}

}  // namespace quib
