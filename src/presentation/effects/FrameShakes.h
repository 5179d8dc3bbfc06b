#pragma once

#include <glm/vec3.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

/// Visual-only shakes and zooms. Each call lasts for the current frame: objects are moved just before drawing
/// and moved back afterwards. So shakes can end at any time, other code can ignore them, and taps hit their
/// targets while the screen shakes. Of several shakes of the same object, the latest wins; the same goes for
/// zooms.
class FrameShakes : public WorldPart {
public:
    /// In the parent's coordinates.
    void Move(Object& object, glm::vec3 distance) { Of(&object, nullptr).distance = distance; }
    void Grow(Object& object, float scale) { Of(&object, nullptr).growth = scale; }
    /// A positive `size` zooms out.
    void Zoom(Camera& camera, float size) { Of(nullptr, &camera).growth = size; }

private:
    struct FrameShake {
        Ref<Object> object{};
        Ref<Camera> camera{};
        glm::vec3 distance{0};
        float growth = 0;

        glm::vec3 position{0}, scale{1};  // original values, restored after drawing
        float size = 0;
    };

    FrameShake& Of(Object* object, Camera* camera);
    void Apply();
    void TakeBack();

    std::vector<FrameShake> shakes;
};

}  // namespace quib
