#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class UiImage;
}

namespace quib {

/// The islands of a map bob in the night, and the trail between them is bright as far as the heroes have
/// walked.
class FloatingIslands : public UiComponent {
protected:
    void OnFirstFrame() override;
    void OnEnabled() override { ShowWalkedTrail(); }
    void OnFrame() override;

private:
    struct Island {
        Ref<UiRect> rect;
        glm::vec2 place;
    };
    void ShowWalkedTrail();

    Ref<UiImage> walkedTrail;  // from left to right
    float height = 5;          // of their bobbing, in units of the canvas
    float period = 5;          // in seconds

    std::vector<Island> islands;

    BOOST_DESCRIBE_CLASS(FloatingIslands, (UiComponent), (), (), (walkedTrail, height, period))
};

}  // namespace quib
