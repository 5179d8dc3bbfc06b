#pragma once

#include "core/Engine.h"
#include "engine/basics/Rect.h"
#include "engine/objects/Component.h"

namespace engine {
class Camera;
}

namespace quib {

/// The part of a figure that must be visible, or it counts as off screen: an upright rectangle around its
/// body, relative to its feet.
class UIOutScreenDetectionRect : public Component {
public:
    /// The rectangle in screen pixels, if the figure stood at `there`.
    Rect OnScreen(const Object& there, const Camera& camera) const;

    Rect body;

private:
    BOOST_DESCRIBE_CLASS(UIOutScreenDetectionRect, (Component), (body), (), ())
};

}  // namespace quib
