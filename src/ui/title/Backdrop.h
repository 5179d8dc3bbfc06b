#pragma once

#include <vector>

#include "core/math/Spring.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// A picture made of layers that fills the rectangle around it, whatever its shape: what doesn't fit lies
/// outside. The layers move against each other, by themselves and a little with the mouse, so that the
/// picture has a depth.
class Backdrop : public UiComponent {
public:
    struct Layer {
        Ref<Object> object;
        float follow = 0;   // how far it moves at most when the mouse goes to a side
        float sway = 0;     // how far it moves at most by itself
        float period = 60;  // in seconds, of its swaying

        BOOST_DESCRIBE_CLASS(Layer, (), (object, follow, sway, period), (), ())
    };

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    void Fill();
    void MoveLayers();
    /// From -1 at the left to 1 at the right.
    static float MousePlace();

    glm::vec2 size{1920, 1080};  // of what should be seen if the shape allows it
    bool isWhole = false;        // it is scaled to fit in as a whole; something else fills the rest
    float margin = 0;            // that the layers have to spare at the left and the right
    glm::vec2 focus{0.5f};       // which part stays if not all fits: (0, 0) is the lower left one
    std::vector<Layer> layers;
    SpringImplicitFloat look{.omega = 2};

    BOOST_DESCRIBE_CLASS(Backdrop, (UiComponent), (), (), (size, isWhole, margin, focus, layers))
};

}  // namespace quib
