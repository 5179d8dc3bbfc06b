#include "battle/hud/buttons/UIResetPlayerButton.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIResetPlayerButton)

bool UIResetPlayerButton::CanBeUsed() const {
    const Battleground& battle = Battleground::Current();
    return battle.CurrentPhase() == Phase::PlayerPlanification && battle.NextPlayerToReset();
}

void UIResetPlayerButton::OnClick() {
    if (CanBeUsed()) Battleground::Current().ResetPlayerMovement();
}

}  // namespace quib
