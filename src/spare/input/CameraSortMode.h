#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Sets the sorting axis of the camera beside it. By default, the camera draws distant things first. Our
/// cameras have no perspective, so the first three modes are the same.
class CameraSortMode : public Component {
public:
    enum class Mode { Default, Perspective, Orthographic, CustomAxis };
    BOOST_DESCRIBE_NESTED_ENUM(Mode, Default, Perspective, Orthographic, CustomAxis)

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Mode mode = Mode::Default;
    glm::vec3 axis{0, 0, 1};            // see Camera::sortAxis
    bool useCameraForwardAxis = false;  // uses the current view direction, even if the camera turns later

    BOOST_DESCRIBE_CLASS(CameraSortMode, (Component), (), (), (mode, axis, useCameraForwardAxis))
};

}  // namespace quib
