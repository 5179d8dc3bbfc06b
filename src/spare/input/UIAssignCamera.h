#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Gives the canvas beside it a camera of the game, which its own file can't name.
class UIAssignCamera : public Component {
public:
    static constexpr int order = -80;  // others find the size of the canvas when they wake

    enum class CameraType { None, UI, Main };
    BOOST_DESCRIBE_NESTED_ENUM(CameraType, None, UI, Main)

protected:
    void OnEnabled() override;

private:
    CameraType cameraType = CameraType::UI;

    BOOST_DESCRIBE_CLASS(UIAssignCamera, (Component), (), (), (cameraType))
};

}  // namespace quib
