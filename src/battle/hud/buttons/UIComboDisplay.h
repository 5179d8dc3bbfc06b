#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Shows whether the heroes will strike together, and in which way. It is pale if they would hit nobody, and
/// invisible if one of them would alone.
class UIComboDisplay : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Object> comboNone;  // while each strikes alone; may be null, like the others
    Ref<Object> comboBack;  // for a combo attack
    Ref<Object> comboSide;  // for an assist
    float turnsPerSecond = 0.15f;

    BOOST_DESCRIBE_CLASS(UIComboDisplay, (Component), (), (),
                         (comboNone, comboBack, comboSide, turnsPerSecond))
};

}  // namespace quib
