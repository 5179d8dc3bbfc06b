#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/math/Spring.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/World.h"
#include "engine/physics/Body.h"

namespace quib {

/// Pulls things with a Body or a RigidBody after the finger, as if they hung on a spring. A RigidBody still
/// bumps into others meanwhile:
///
///     RigidbodyDragger::StartAtScreenPoint({}, finger.place);
class RigidbodyDragger : public WorldPart {
public:
    struct DragInstance;

    struct DragConfig {
        Ref<Camera> camera = nullptr;  // through which the finger points; none: the main one
        float positionSpring = 500;    // how hard it pulls
        float positionDamper = 5;      // what slows it down: the spring ...
        float drag = 10;               // ... and the air
        std::function<void(DragInstance&)> onStart = {};
        std::function<bool(DragInstance&)> onUpdate = &DefaultOnDragUpdate;  // false ends it
        std::function<void(DragInstance&)> onEnd = {};
    };

    struct DragInstance {
        DragConfig config;
        Ref<Object> target;
        glm::vec2 grip{0};  // from the target's place to the point where it was seized
        SpringImplicitVector2 dragger;
    };

    RigidbodyDragger();

    /// False if nothing there can be pulled: a RigidBody must be dynamic.
    static bool StartAtScreenPoint(DragConfig config, glm::vec2 screenPoint);
    /// Ends an earlier drag of the same body.
    static void Start(DragConfig config, Object& target, glm::vec2 dragPoint);
    static void Stop(const Object& target);

    /// After the first finger, or the mouse with its button held.
    static bool DefaultOnDragUpdate(DragInstance& instance);

private:
    void Update();
    static void End(DragInstance& instance);

    std::vector<std::shared_ptr<DragInstance>> instances;
};

}  // namespace quib
