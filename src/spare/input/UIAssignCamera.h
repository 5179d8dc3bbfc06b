#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Assigns one of the game's cameras to the canvas beside it, since the canvas's own file can't refer to it.
class UIAssignCamera : public Component {
public:
    static constexpr int order = -80;  // before components that need the size of the canvas

    enum class CameraType { None, UI, Main };
    BOOST_DESCRIBE_NESTED_ENUM(CameraType, None, UI, Main)

protected:
    void OnEnabled() override;

private:
    CameraType cameraType = CameraType::UI;

    BOOST_DESCRIBE_CLASS(UIAssignCamera, (Component), (), (), (cameraType))
};

}  // namespace quib
