#include "battle/hud/buttons/BattleMenuButton.h"

#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

REGISTER_COMPONENT(BattleMenuButton)

void BattleMenuButton::OnEnabled() {
    MenuButton::OnEnabled();
    OnFrame();
}

void BattleMenuButton::OnFrame() {
    if (button) button->SetInteractable(Battle().CurrentPhase() == Phase::PlayerPlanification);
}

}  // namespace quib
