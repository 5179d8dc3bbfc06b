#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace quib {

/// Opens the cheat menu, if there is one, after several quick taps.
class UIHiddenCheatMenu : public Component, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

private:
    int tapCount = 5;
    float timeout = 0.5f;  // longest time between two taps, in seconds

    int currentCount = 0;
    float lastTapTime = 0;

    BOOST_DESCRIBE_CLASS(UIHiddenCheatMenu, (Component), (), (), (tapCount, timeout))
};

}  // namespace quib
