#pragma once

#include <vector>

#include "battle/hud/markers/UIAboveHeadElement.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

/// The element below will hurt a hero if the plan stays as it is. The greater the harm, the larger the sign;
/// its arrows point at the heroes it will hurt.
class UIHarm : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    Ref<SpriteRenderer> piece;  // of the blanket. It glows as that does
    Color harmColor;
    std::vector<Ref<Object>> arrows;  // one for each hero

    BOOST_DESCRIBE_CLASS(UIHarm, (UIAboveHeadElement), (), (), (piece, harmColor, arrows))
};

}  // namespace quib
