#pragma once

#include "core/Engine.h"
#include "engine/ui/UiText.h"

namespace quib {

/// How many steps the hero whom the player commands has left.
class UIMovementDisplay : public Component {
protected:
    void OnEnabled() override { OnFrame(); }
    void OnFrame() override;

private:
    Ref<UiText> label;
    Color originalColor, noStepColor;

    BOOST_DESCRIBE_CLASS(UIMovementDisplay, (Component), (), (), (label, originalColor, noStepColor))
};

}  // namespace quib
