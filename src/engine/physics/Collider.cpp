/*
 * Registers a collider with Physics while it is enabled, and caches its shape in world
 * coordinates.
 */
#include "engine/physics/Collider.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"

namespace engine {

REGISTER_COMPONENT(Collider)

void Collider::OnEnabled() {
    FindBody();
    Reshape();
    World::Current().Part<Physics>().Add(*this);
}

void Collider::OnDisabled() {
    World::Current().Part<Physics>().Remove(*this);
}

void Collider::FindBody() {
    body = Owner().GetInParents<Body>();
}

bool Collider::CanCollide() const {
    return IsActiveAndEnabled() && (!body || body->IsSimulated());
}

const Shape& Collider::WorldShape() const {
    const uint32_t version = Owner().transform.Version();
    // Rebuilds only after Reshape or when the transform has a new version, so repeated queries of
    // a resting collider are cheap. The returned reference is to this cache, which the next
    // rebuild overwrites.
    if (isStale || version != shapeVersion) {
        shape = MakeShape();
        shapeVersion = version;
        isStale = false;
    }
    return shape;
}

}  // namespace engine
