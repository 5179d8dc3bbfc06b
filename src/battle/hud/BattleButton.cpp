#include "battle/hud/BattleButton.h"

#include "engine/ui/CanvasGroup.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

void BattleButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    Update();
}

void BattleButton::Update() {
    const bool usable = CanBeUsed();
    if (button) button->SetInteractable(usable);
    if (auto* group = Get<CanvasGroup>()) {
        group->SetAlpha(usable ? 1 : unusableAlpha);
        group->SetBlocksPointers(usable || unusableAlpha > 0);
    }
    UpdateIcon();
}

}  // namespace quib
