#include "presentation/effects/Jolts.h"

#include <algorithm>

namespace quib {

/// The jolt of this object or camera in the current frame. Subscribes again each time, so that Apply runs
/// after everything else that moves objects before drawing, and TakeBack after everything that draws.
Jolts::Jolt& Jolts::Of(Object* object, Camera* camera) {
    for (Jolt& jolt : jolts)
        if (jolt.object == object && jolt.camera == camera) return jolt;
    if (jolts.empty()) World::Current().OnBeforeDraw.Subscribe(this, &Jolts::Apply);
    return jolts.emplace_back(Jolt{.object = object, .camera = camera});
}

void Jolts::Apply() {
    World::Current().OnBeforeDraw.Unsubscribe(this, &Jolts::Apply);
    World::Current().OnDraw.Subscribe(this, &Jolts::TakeBack);
    for (Jolt& jolt : jolts) {
        if (jolt.object) {
            Transform& place = jolt.object->transform;
            jolt.position = place.LocalPosition();
            jolt.scale = place.LocalScale();
            place.SetLocalPosition(jolt.position + jolt.distance);
            place.SetLocalScale(jolt.scale + glm::vec3(jolt.growth, jolt.growth, 0));
        }
        if (jolt.camera) {
            jolt.size = jolt.camera->size;
            jolt.camera->size = std::max(jolt.size + jolt.growth, jolt.size / 10);
        }
    }
}

void Jolts::TakeBack() {
    World::Current().OnDraw.Unsubscribe(this, &Jolts::TakeBack);
    for (size_t i = jolts.size(); i-- > 0;) {
        const Jolt& jolt = jolts[i];
        if (jolt.object) {
            jolt.object->transform.SetLocalPosition(jolt.position);
            jolt.object->transform.SetLocalScale(jolt.scale);
        }
        if (jolt.camera) jolt.camera->size = jolt.size;
    }
    jolts.clear();
}

}  // namespace quib
