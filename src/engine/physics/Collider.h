#pragma once

#include "engine/objects/Component.h"
#include "engine/physics/Shape.h"

namespace engine {

class Body;

/// An area that can be found by its place, and that notices what enters it. It moves with its object and lies
/// on the object's layer.
///
/// Shapes are in ShapeColliders.h; what a trigger hears is in OverlapHandler.h.
class Collider : public Component {
public:
    /// Whether the components of its object hear what enters and leaves it.
    bool isTrigger = false;

    /// The body that it moves with: the nearest one on its object or above it. Null if it stands still.
    Body* AttachedBody() const { return body.Get(); }
    /// Whether it is enabled, and its body, if it has one, is simulated.
    bool CanCollide() const;

    virtual bool Covers(glm::vec2 point) const { return WorldShape().Covers(point); }
    /// The point itself if it is covered.
    glm::vec2 ClosestPointTo(glm::vec2 point) const { return WorldShape().ClosestPointTo(point); }
    const Shape& WorldShape() const;

    /// Call this after changing its fields. Movements of its object are noticed automatically.
    void Reshape() { isStale = true; }

protected:
    void OnEnabled() override;  // overrides must call these two
    void OnDisabled() override;
    void OnMovedInTree(KeepPlace) override { FindBody(); }

    /// In world coordinates, for the object's current transform.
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
