#pragma once

#include <boost/describe/class.hpp>
#include <glm/vec2.hpp>

namespace quib {

/// The camera's part in an attack, as described in files.
struct CameraMovementEffect {
    glm::ivec2 cellRelativePosition{0};  // cell to look at, relative to the last cell of an attack facing up
    bool backToDefaultZoom = true;
    float zoomVariation = 0;            // how much closer than the default zoom; 0: unchanged
    bool customTransitionTime = false;  // replaces the attacker's own
    float transitionTime = 0;           // seconds

    BOOST_DESCRIBE_CLASS(CameraMovementEffect, (),
                         (cellRelativePosition, backToDefaultZoom, zoomVariation, customTransitionTime,
                          transitionTime),
                         (), ())
};

}  // namespace quib
