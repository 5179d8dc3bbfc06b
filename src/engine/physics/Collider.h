#pragma once

#include "engine/objects/Component.h"
#include "engine/physics/Shape.h"

namespace engine {

class Body;

/// An area that can be found by its place, and that notices what comes into it. It goes where its object
/// goes, and lies on the object's layer.
///
/// Shapes are in ShapeColliders.h; what a trigger hears is in OverlapHandler.h.
class Collider : public Component {
public:
    /// The components of its object hear what enters and leaves it.
    bool isTrigger = false;

    /// What it moves with: the nearest one on its object or above it. None for what stands still.
    Body* AttachedBody() const { return body.Get(); }
    /// Enabled, and not held out of the world by its body.
    bool TakesPart() const;

    virtual bool Covers(glm::vec2 point) const { return WorldShape().Covers(point); }
    /// The point itself if it is covered.
    glm::vec2 ClosestPointTo(glm::vec2 point) const { return WorldShape().ClosestPointTo(point); }
    const Shape& WorldShape() const;

    /// Call this after changing its fields. Movements of its object are noticed without it.
    void Reshape() { isStale = true; }

protected:
    void OnEnabled() override;  // call these two from yours
    void OnDisabled() override;
    void OnMovedInTree(KeepPlace) override { FindBody(); }

    /// In the world, as its object stands now.
    virtual Shape MakeShape() const = 0;

private:
    friend class Body;

    void FindBody();

    Ref<Body> body;
    mutable Shape shape;
    mutable uint32_t shapeVersion = 0;  // of the transform
    mutable bool isStale = true;

    BOOST_DESCRIBE_CLASS(Collider, (Component), (isTrigger), (), ())
};

}  // namespace engine
