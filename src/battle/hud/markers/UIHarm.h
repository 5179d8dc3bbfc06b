#pragma once

#include <vector>

#include "battle/hud/markers/UIAboveHeadElement.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

/// Shown if the element below will hurt a hero with the current plan. The greater the harm, the larger the
/// sign. It shows the heads of the heroes who will be hurt, and its arrows point at them.
class UIHarm : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    void ShowHeads(unsigned heroes) const;

    Ref<SpriteRenderer> patch;  // glows like the blanket that will be torn
    Color harmColor;
    std::vector<Ref<Object>> heads, arrows;  // one for each hero

    BOOST_DESCRIBE_CLASS(UIHarm, (UIAboveHeadElement), (), (), (patch, harmColor, heads, arrows))
};

}  // namespace quib
