#include "battle/hud/buttons/BattleButton.h"

#include "battle/hud/buttons/BattleUI.h"
#include "engine/ui/CanvasGroup.h"
#include "tween/Animate.h"
#include "ui/buttons/QuibButton.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

void BattleButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    looksUsable.reset();
    Update();
}

void BattleButton::Update() {
    const auto* way = Get<AnimatedVisibility>();
    if (button) button->SetInteractable(CanBeUsed() && !(way && way->IsLeaving()));
    UpdateIcon();
    auto* group = Get<CanvasGroup>();
    const std::optional<bool> before = looksUsable;
    looksUsable = LooksUsable();
    if (!group || before == looksUsable) return;
    const float alpha = *looksUsable ? 1 : unusableAlpha;
    group->SetBlocksPointers(alpha > 0);
    Animate::Stop(*group);
    if (!before) return group->SetAlpha(alpha);
    Animate::To(*group, 0.15f, "alpha", alpha).Timing(TweenTiming::Menu);
    if (*looksUsable && unusableAlpha <= 0)
        Animate::FromTo(Owner(), 0.35f, "localScale", glm::vec3(0.3f), glm::vec3(1))
            .Timing(TweenTiming::Menu)
            .Ease(EasingType::Back, EasingDirection::Out);
}

void BattleButton::RefuseIfUnavailable() {
    if (!CanBeUsed()) Refuse(UnavailableReason());
}

void BattleButton::Refuse(const std::string& reason) {
    auto* interface = Owner().GetInParents<BattleUI>();
    if (interface) interface->Refuse(UiRect::Of(Owner()), reason);
}

}  // namespace quib
