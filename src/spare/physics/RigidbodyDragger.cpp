/*
 * Drags objects by a damped spring that chases a moving point. Start records a DragInstance in the
 * list shared by all drags of the World, and Update goes through that list every frame: onUpdate
 * moves the spring's target, the spring advances, and the object is placed there or, with a
 * RigidBody, given the velocity to get there. A drag ends when onUpdate is unset or returns false,
 * when the target is gone or through Stop. Its instance leaves the list before onEnd is called.
 */
#include "spare/physics/RigidbodyDragger.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "core/math/Vectors.h"
#include "engine/basics/Time.h"
#include "engine/input/Fingers.h"
#include "engine/objects/Object.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "spare/math/Angles.h"
#include "spare/physics/RigidBody.h"

namespace quib {

static RigidbodyDragger& Runner() {
    return World::Current().Part<RigidbodyDragger>();
}

static float AngleOf(const Object& object) {
    return glm::eulerAngles(object.transform.WorldRotation()).z;
}

RigidbodyDragger::RigidbodyDragger() {
    World::Current().OnFrame.Subscribe(this, &RigidbodyDragger::Update);
}

bool RigidbodyDragger::StartAtScreenPoint(DragConfig config, glm::vec2 screenPoint) {
    const Camera* camera = config.camera ? config.camera.Get() : Camera::Main();
    if (!camera) return false;
    const glm::vec2 point = XY(camera->ScreenToWorld(screenPoint));
    for (const Collider* collider : World::Current().Part<Physics>().At(point)) {
        const auto* rigid = collider->Owner().GetInParents<RigidBody>();
        // A RigidBody decides alone: if it isn't dynamic, the collider is skipped even if a Body
        // is attached. Without a RigidBody, a Body is required.
        if (rigid ? rigid->type != BodyType::Dynamic : !collider->AttachedBody()) continue;
        Start(std::move(config), rigid ? rigid->Owner() : collider->AttachedBody()->Owner(), point);
        return true;
    }
    return false;
}

void RigidbodyDragger::Start(DragConfig config, Object& target, glm::vec2 dragPoint) {
    if (!config.camera) config.camera = Camera::Main();
    // Must come before onStart. The old drag's onEnd first restores the RigidBody's own drag;
    // otherwise the temporary value would be remembered as the original.
    Stop(target);
    auto instance = std::make_shared<DragInstance>();
    instance->target = &target;
    // Grabbed at (3, 2), an object at (2, 2) gets a grip of (1, 0). Update subtracts it, so the
    // object doesn't jump to put its center under the finger.
    instance->grip = dragPoint - XY(target.transform.WorldPosition());
    instance->dragger.omega = std::sqrt(config.positionSpring);
    const float drag = std::isnan(config.drag) ? 0 : config.drag;
    // Damping ratio for a mass of 1. The defaults give an omega of about 22.4 and (5 + 10) / 44.7,
    // about 0.34, so the object swings past its target a little. positionSpring must be above 0,
    // since omega is the divisor.
    instance->dragger.zeta = (config.positionDamper + drag) / (2 * instance->dragger.omega);
    instance->angle = AngleOf(target);
    instance->dragger.Reset(dragPoint);
    instance->config = std::move(config);
    // Listed before onStart is called, so that the callback can already stop this drag.
    Runner().instances.push_back(instance);
    if (instance->config.onStart) instance->config.onStart(*instance);
}

void RigidbodyDragger::Stop(const Object& target) {
    auto& instances = Runner().instances;
    const auto found =
        std::ranges::find_if(instances, [&](const auto& one) { return one->target == &target; });
    if (found == instances.end()) return;
    // This copy keeps the instance alive after the erase. Since it has left the list by then,
    // onEnd may start or stop drags of the same object without meeting it again.
    const auto stopped = *found;
    instances.erase(found);
    End(*stopped);
}

void RigidbodyDragger::End(DragInstance& instance) {
    if (instance.config.onEnd) instance.config.onEnd(instance);
}

void RigidbodyDragger::DefaultOnDragStart(DragInstance& instance) {
    auto* rigid = instance.target->Get<RigidBody>();
    if (!rigid) return;
    const DragConfig& config = instance.config;
    // An original is remembered only where the config replaces the value. An empty one tells
    // DefaultOnDragEnd to leave that value alone.
    if (!std::isnan(config.drag)) instance.originalDrag = rigid->drag;
    if (!std::isnan(config.angularDrag)) instance.originalAngularDrag = rigid->angularDrag;
    rigid->SetDrag(instance.originalDrag ? config.drag : rigid->drag,
                   instance.originalAngularDrag ? config.angularDrag : rigid->angularDrag);
}

void RigidbodyDragger::DefaultOnDragEnd(DragInstance& instance) {
    auto* rigid = instance.target ? instance.target->Get<RigidBody>() : nullptr;
    if (rigid)
        rigid->SetDrag(instance.originalDrag.value_or(rigid->drag),
                       instance.originalAngularDrag.value_or(rigid->angularDrag));
}

bool RigidbodyDragger::DefaultOnDragUpdate(DragInstance& instance) {
    const std::vector<Finger>& fingers = World::Current().Part<Fingers>().Down();
    if (fingers.empty() || !fingers[0].isDown || !instance.config.camera) return false;
    instance.dragger.target = XY(instance.config.camera->ScreenToWorld(fingers[0].place));
    return true;
}

void RigidbodyDragger::Update() {
    const auto running = instances;  // copied: callbacks may end drags
    for (const auto& instance : running) {
        const bool goesOn =
            instance->target && instance->config.onUpdate && instance->config.onUpdate(*instance);
        // Asked again because onUpdate may have destroyed the target.
        if (goesOn && instance->target) {
            Transform& transform = instance->target->transform;
            const float seconds = World::Current().time.Delta();
            const glm::vec2 place = instance->dragger.Step(seconds) - instance->grip;
            if (auto* rigid = instance->target->Get<RigidBody>(); !rigid) {
                transform.SetWorldPosition(XY(place, transform.WorldPosition().z));
            } else if (seconds > 0) {
                // Setting a velocity rather than a position lets collisions hold the body back. To
                // cover 0.5 in 0.02 seconds it gets 25 per second. Frames without elapsed time are
                // skipped, as they would divide by zero.
                rigid->SetVelocity((place - XY(transform.WorldPosition())) / seconds);
                const DragConfig& config = instance->config;
                const float turn = DeltaAngleRad(AngleOf(*instance->target), instance->angle);
                rigid->AddTorque(config.rotationSpring * turn -
                                 config.rotationDamper * rigid->AngularVelocity());
            }
        } else if (std::erase(instances, instance) > 0) {
            // Reached only if the instance was still listed. If a callback has stopped the drag
            // meanwhile, onEnd has already run and isn't called twice.
            End(*instance);
        }
    }
}

}  // namespace quib
