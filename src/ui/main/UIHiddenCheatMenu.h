#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace quib {

/// Several quick taps here open the cheat menu, where the game has one.
class UIHiddenCheatMenu : public Component, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

private:
    int tapCount = 5;
    float timeout = 0.5f;  // seconds between two taps at most

    int currentCount = 0;
    float lastTapTime = 0;

    BOOST_DESCRIBE_CLASS(UIHiddenCheatMenu, (Component), (), (), (tapCount, timeout))
};

}  // namespace quib
