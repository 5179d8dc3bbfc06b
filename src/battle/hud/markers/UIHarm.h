#pragma once

#include <vector>

#include "battle/hud/markers/UIAboveHeadElement.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

/// Whoever is below will hurt a hero if the plan stays as it is. The more, the larger is the sign, and its
/// arrows point at those whom he means.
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
