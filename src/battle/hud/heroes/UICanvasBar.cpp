#include "battle/hud/heroes/UICanvasBar.h"

#include <cmath>
#include <glm/common.hpp>

#include "engine/data/Describe.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(UICanvasBar)

void UICanvasBar::OnCreated() {
    Animate::EnableAccess<&UICanvasBar::Position, &UICanvasBar::SetPosition>("position");
    Update();
}

void UICanvasBar::SetPosition(float value) {
    if (value == position) return;
    position = value;
    Update();
}

void UICanvasBar::AnimateTo(float target) {
    if (std::abs(target - position) < 1e-6f) return;
    Animate::Stop(*this, "position");
    Animate::To(*this, animationTime, "position", target)
        .Timing(TweenTiming::Menu)
        .Ease(animationEasing, animationEasingDir);
}

void UICanvasBar::Update() {
    const float shown = glm::mix(start, end, position);
    if (auto* image = Get<UiImage>()) image->SetFillAmount(position > 0 ? shown : 0);
    if (!edge) return;
    edge->Owner().SetActive(position > 0);
    const float width = edge->AnchorMax().x - edge->AnchorMin().x;
    edge->SetAnchors({shown - width, edge->AnchorMin().y}, {shown, edge->AnchorMax().y});
}

}  // namespace quib
