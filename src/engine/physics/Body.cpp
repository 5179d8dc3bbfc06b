/*
 * Makes the colliders below look for their body again when one is enabled, and ends its overlaps
 * when it is switched off.
 */
#include "engine/physics/Body.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace engine {

REGISTER_COMPONENT(Body)

void Body::OnEnabled() {
    for (Collider* collider : Owner().AllInChildren<Collider>())
        collider->FindBody();
}

void Body::OnDisabled() {
    World::Current().Part<Physics>().EndOverlapsOf(*this);
}

void Body::SetSimulated(bool value) {
    // exchange returns the old value, so only a change from true to false ends overlaps.
    if (std::exchange(isSimulated, value) && !value) World::Current().Part<Physics>().EndOverlapsOf(*this);
}

}  // namespace engine
