#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Says what the camera beside it draws behind what: by default, what is farther away. Our cameras see no
/// perspective, so the first three are the same.
class CameraSortMode : public Component {
public:
    enum class Mode { Default, Perspective, Orthographic, CustomAxis };
    BOOST_DESCRIBE_NESTED_ENUM(Mode, Default, Perspective, Orthographic, CustomAxis)

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Mode mode = Mode::Default;
    glm::vec3 axis{0, 0, 1};            // as Camera::sortAxis
    bool useCameraForwardAxis = false;  // where the camera looks now, even when it turns later

    BOOST_DESCRIBE_CLASS(CameraSortMode, (Component), (), (), (mode, axis, useCameraForwardAxis))
};

}  // namespace quib
