#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Shows that the heroes will strike together, and in which way, while the player holds to end the turn.
class UIComboDisplay : public Component {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void HoldBegan(float) { isHeld = true; }
    void HoldEnded(bool) { isHeld = false; }

    Ref<Object> comboBack;  // a combo attack
    Ref<Object> comboSide;  // an assist
    float turnsPerSecond = 0.15f;

    bool isHeld = false;

    BOOST_DESCRIBE_CLASS(UIComboDisplay, (Component), (), (), (comboBack, comboSide, turnsPerSecond))
};

}  // namespace quib
