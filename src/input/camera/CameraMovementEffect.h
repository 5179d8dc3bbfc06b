#pragma once

#include <boost/describe/class.hpp>
#include <glm/vec2.hpp>

namespace quib {

/// What the camera does during an attack, as data describes it.
struct CameraMovementEffect {
    glm::ivec2 cellRelativePosition{0};  // where it looks: from the last cell, for an attack upwards
    bool backToDefaultZoom = true;
    float zoomVariation = 0;            // closer than the default by this; 0 says nothing
    bool customTransitionTime = false;  // not that of the attacker
    float transitionTime = 0;           // seconds

    BOOST_DESCRIBE_CLASS(CameraMovementEffect, (),
                         (cellRelativePosition, backToDefaultZoom, zoomVariation, customTransitionTime,
                          transitionTime),
                         (), ())
};

}  // namespace quib
