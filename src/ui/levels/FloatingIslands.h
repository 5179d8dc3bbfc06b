#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class UiImage;
}

namespace quib {

/// Makes the islands of a map bob up and down, and brightens the trail up to the last unlocked level.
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

    Ref<UiImage> walkedTrail;  // fills up from left to right
    float height = 5;          // of the bobbing, in canvas units
    float period = 5;          // of the bobbing, in seconds

    std::vector<Island> islands;

    BOOST_DESCRIBE_CLASS(FloatingIslands, (UiComponent), (), (), (walkedTrail, height, period))
};

}  // namespace quib
