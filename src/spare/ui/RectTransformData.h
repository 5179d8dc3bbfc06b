#pragma once

#include <glm/gtc/quaternion.hpp>

#include "engine/ui/UiRect.h"
#include "tween/Animate.h"

namespace quib {

/// The layout of a rectangle, saved in order to restore it later:
///
///     const RectTransformData place = Copy(rect);
///     ...
///     AnimateTo(rect, place).Over(0.25f).Timing(TweenTiming::Menu);
struct RectTransformData {
    glm::vec2 anchoredPosition{0};
    float localPositionZ = 0;
    glm::vec2 anchorMin{0.5f}, anchorMax{0.5f};
    glm::vec2 sizeDelta{100};
    glm::vec2 pivot{0.5f};
    glm::quat localRotation{1, 0, 0, 0};
    glm::vec3 localScale{1};
};

RectTransformData Copy(UiRect& rect);
void Apply(UiRect& rect, const RectTransformData& data);
/// Set the duration on the result.
TweenGroup AnimateTo(UiRect& rect, const RectTransformData& data);

}  // namespace quib
