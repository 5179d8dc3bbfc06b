#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "core/math/Spring.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/World.h"
#include "engine/physics/Body.h"

namespace quib {

/// Drags objects that have a Body or a RigidBody with a finger, as if on a spring. RigidBodies still collide
/// with others:
///
///     RigidbodyDragger::StartAtScreenPoint({}, finger.place);
class RigidbodyDragger : public WorldPart {
public:
    struct DragInstance;

    struct DragConfig {
        Ref<Camera> camera = nullptr;  // null: the main camera
        float positionSpring = 500;    // strength of the pull
        float positionDamper = 5;      // damping of the spring
        float rotationSpring = 0;      // turns a RigidBody back to its first rotation
        float rotationDamper = 0;
        float drag = 10;        // the drag of a RigidBody meanwhile; NaN keeps its own
        float angularDrag = 5;  // the same for its rotation
        std::function<void(DragInstance&)> onStart = &DefaultOnDragStart;
        std::function<bool(DragInstance&)> onUpdate = &DefaultOnDragUpdate;  // false ends the drag
        std::function<void(DragInstance&)> onEnd = &DefaultOnDragEnd;
    };

    struct DragInstance {
        DragConfig config;
        Ref<Object> target;
        glm::vec2 grip{0};  // from the target's position to the point where it was grabbed
        SpringImplicitVector2 dragger;
        float angle = 0;  // in radians, at the start
        std::optional<float> originalDrag;
        std::optional<float> originalAngularDrag;
    };

    RigidbodyDragger();

    /// False if there is nothing to drag. A RigidBody must be dynamic.
    static bool StartAtScreenPoint(DragConfig config, glm::vec2 screenPoint);
    /// Ends a previous drag of the same object.
    static void Start(DragConfig config, Object& target, glm::vec2 dragPoint);
    static void Stop(const Object& target);

    /// Sets the drag of a RigidBody. The end restores it.
    static void DefaultOnDragStart(DragInstance& instance);
    static void DefaultOnDragEnd(DragInstance& instance);
    /// Follows the first finger, or the mouse while its button is held.
    static bool DefaultOnDragUpdate(DragInstance& instance);

private:
    void Update();
    static void End(DragInstance& instance);

    std::vector<std::shared_ptr<DragInstance>> instances;
};

}  // namespace quib
