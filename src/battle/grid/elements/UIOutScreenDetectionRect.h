#pragma once

#include "core/Engine.h"
#include "engine/basics/Rect.h"
#include "engine/objects/Component.h"

namespace engine {
class Camera;
}

namespace quib {

/// The part of a figure that has to be seen, or it counts as hidden: an upright rectangle around its body,
/// from where it stands.
class UIOutScreenDetectionRect : public Component {
public:
    /// In pixels of the screen, if he were there.
    Rect OnScreen(const Object& there, const Camera& camera) const;

    Rect body;

private:
    BOOST_DESCRIBE_CLASS(UIOutScreenDetectionRect, (Component), (body), (), ())
};

}  // namespace quib
