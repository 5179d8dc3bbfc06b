#pragma once

namespace engine {

class Collider;

/// Components that want to hear what happens in a trigger of their object implement this. Each pair of
/// colliders counts for itself: an object with two of them enters twice.
struct OverlapHandler {
    virtual void OnOverlapBegun(Collider& other) = 0;
    /// Even when one of the two is switched off.
    virtual void OnOverlapEnded(Collider&) {}
};

}  // namespace engine
