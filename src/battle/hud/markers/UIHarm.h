#pragma once

#include <vector>

#include "battle/hud/markers/UIAboveHeadElement.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

/// Shown if the element below will hurt a hero with the current plan. The greater the harm, the larger the
/// sign. Its arrows point at the heroes who will be hurt.
class UIHarm : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    Ref<SpriteRenderer> piece;  // a piece of the blanket, glowing like it
    Color harmColor;
    std::vector<Ref<Object>> arrows;  // one for each hero

    BOOST_DESCRIBE_CLASS(UIHarm, (UIAboveHeadElement), (), (), (piece, harmColor, arrows))
};

}  // namespace quib
