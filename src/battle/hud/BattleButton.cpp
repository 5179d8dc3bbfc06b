/*
 * Refreshes usability, opacity and icon when enabled and again on every frame.
 */
#include "battle/hud/BattleButton.h"

#include "engine/ui/CanvasGroup.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

void BattleButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    Update();
}

void BattleButton::Update() {
    if (button) button->SetInteractable(CanBeUsed());
    if (auto* group = Get<CanvasGroup>()) {
        group->SetAlpha(LooksUsable() ? 1 : unusableAlpha);
        // With an unusableAlpha of 0, the invisible group lets pointers through.
        group->SetBlocksPointers(group->Alpha() > 0);
    }
    UpdateIcon();
}

}  // namespace quib
