#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace quib {

/// An area that ends the camera mode when it is touched, even if a lesson has locked it.
class UICloseCameraMode : public Component, public PointerDownHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;

private:
    BOOST_DESCRIBE_CLASS(UICloseCameraMode, (Component), (), (), ())
};

}  // namespace quib
