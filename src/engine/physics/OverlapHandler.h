#pragma once

namespace engine {

class Collider;

/// For components that want to hear what enters and leaves a trigger of their object. Each pair of colliders
/// counts separately: an object with two colliders enters twice.
struct OverlapHandler {
    virtual void OnOverlapBegun(Collider& other) = 0;
    /// Also called when one of the two is switched off.
    virtual void OnOverlapEnded(Collider&) {}
};

}  // namespace engine
