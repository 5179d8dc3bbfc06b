/*
 * Switches each arrow between its normal and its selected object by the sign of one component of
 * the direction.
 */
#include "battle/hud/markers/UIAttackDirection.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIAttackDirection)

void UIAttackDirection::SetDirection(glm::ivec2 direction) {
    auto show = [](const Ref<Object>& normal, const Ref<Object>& selected, bool isSelected) {
        if (normal) normal->SetActive(!isSelected);
        if (selected) selected->SetActive(isSelected);
    };
    // The axes are tested apart: (0, 1) selects up alone, and (1, 1) would select up and right.
    show(downNormal, downSelect, direction.y < 0);
    show(upNormal, upSelect, direction.y > 0);
    show(leftNormal, leftSelect, direction.x < 0);
    show(rightNormal, rightSelect, direction.x > 0);
}

}  // namespace quib
