#pragma once

#include <glm/vec3.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

/// Moves and scales things for the eye alone. Each call is for the present frame: things are drawn there, and
/// then go back to their places. So jolts may overlap and end at any moment, code that moves a thing needn't
/// know of them, and taps hit what they are meant for while the screen shakes.
class Jolts : public WorldPart {
public:
    /// In the space of its parent.
    void Move(Object& object, glm::vec3 distance) { Add({.object = &object, .distance = distance}); }
    void Grow(Object& object, float scale) { Add({.object = &object, .growth = scale}); }
    /// A greater size shows more.
    void Zoom(Camera& camera, float size) { Add({.camera = &camera, .growth = size}); }

private:
    struct Jolt {
        Ref<Object> object{};
        Ref<Camera> camera{};
        glm::vec3 distance{0};
        float growth = 0;

        glm::vec3 position{0}, scale{1};  // to be given back
        float size = 0;
    };

    void Add(const Jolt& jolt);
    void Apply();
    void TakeBack();

    std::vector<Jolt> jolts;
};

}  // namespace quib
