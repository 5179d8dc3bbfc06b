#include "presentation/effects/FrameShakes.h"

#include <algorithm>

namespace quib {

/// The shake of this object or camera in the current frame. Subscribes again each time, so that Apply runs
/// after everything else that moves objects before drawing, and TakeBack after everything that draws.
FrameShakes::FrameShake& FrameShakes::Of(Object* object, Camera* camera) {
    for (FrameShake& shake : shakes)
        if (shake.object == object && shake.camera == camera) return shake;
    if (shakes.empty()) World::Current().OnBeforeDraw.Subscribe(this, &FrameShakes::Apply);
    return shakes.emplace_back(FrameShake{.object = object, .camera = camera});
}

void FrameShakes::Apply() {
    World::Current().OnBeforeDraw.Unsubscribe(this, &FrameShakes::Apply);
    World::Current().OnDraw.Subscribe(this, &FrameShakes::TakeBack);
    for (FrameShake& shake : shakes) {
        if (shake.object) {
            Transform& place = shake.object->transform;
            shake.position = place.LocalPosition();
            shake.scale = place.LocalScale();
            place.SetLocalPosition(shake.position + shake.distance);
            place.SetLocalScale(shake.scale + glm::vec3(shake.growth, shake.growth, 0));
        }
        if (shake.camera) {
            shake.size = shake.camera->size;
            shake.camera->size = std::max(shake.size + shake.growth, shake.size / 10);
        }
    }
}

void FrameShakes::TakeBack() {
    World::Current().OnDraw.Unsubscribe(this, &FrameShakes::TakeBack);
    for (size_t i = shakes.size(); i-- > 0;) {
        const FrameShake& shake = shakes[i];
        if (shake.object) {
            shake.object->transform.SetLocalPosition(shake.position);
            shake.object->transform.SetLocalScale(shake.scale);
        }
        if (shake.camera) shake.camera->size = shake.size;
    }
    shakes.clear();
}

}  // namespace quib
