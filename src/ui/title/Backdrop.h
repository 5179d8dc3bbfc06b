#pragma once

#include <vector>

#include "core/math/Spring.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// A layered picture that fills the surrounding rectangle, whatever its shape, by cropping. The layers sway,
/// and follow the mouse a little, which gives the picture depth.
class Backdrop : public UiComponent {
public:
    struct Layer {
        Ref<Object> object;
        float follow = 0;   // largest shift towards the mouse
        float sway = 0;     // largest shift from swaying
        float period = 60;  // of the swaying, in seconds

        BOOST_DESCRIBE_CLASS(Layer, (), (object, follow, sway, period), (), ())
    };

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    void Fill();
    void MoveLayers();
    /// From -1, left, to 1, right.
    static float MousePlace();

    glm::vec2 size{1920, 1080};  // the part that should be visible if the shape allows it
    bool isWhole = false;        // fits all of it in without cropping; something else must fill the rest
    float margin = 0;            // extra width of the layers on each side
    glm::vec2 focus{0.5f};       // the point to keep when cropping; (0, 0) is the lower left corner
    std::vector<Layer> layers;
    SpringImplicitFloat look{.omega = 2};

    BOOST_DESCRIBE_CLASS(Backdrop, (UiComponent), (), (), (size, isWhole, margin, focus, layers))
};

}  // namespace quib
