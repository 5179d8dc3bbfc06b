/*
 * Toggles the heroes' combo during the player's planning, and shows what the next toggle would
 * lead to.
 */
#include "battle/hud/UIComboButton.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIComboButton)

bool UIComboButton::CanBeUsed() const {
    const Battleground& battle = Battleground::Current();
    return battle.CurrentPhase() == Phase::PlayerPlanification && battle.heroes.CanToggleCombo();
}

void UIComboButton::UpdateIcon() {
    if (!icon) return;
    // This is the upcoming action, not the current one; anything but the two combo actions gets
    // the solo picture.
    const ActionPatternMask next = Battleground::Current().heroes.GetToggleComboAction();
    icon->SetSprite(next == ActionPatternMask::ComboAttack   ? attack
                    : next == ActionPatternMask::ComboAssist ? assist
                                                             : solo);
}

void UIComboButton::OnClick() {
    // Asks again, since the button's state dates from its last update.
    if (CanBeUsed()) Battleground::Current().heroes.ToggleCombo();
}

}  // namespace quib
