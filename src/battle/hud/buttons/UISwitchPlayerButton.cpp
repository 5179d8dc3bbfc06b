#include "battle/hud/buttons/UISwitchPlayerButton.h"

#include <algorithm>

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/hud/buttons/BattleUI.h"
#include "engine/data/Describe.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UISwitchPlayerButton)

bool UISwitchPlayerButton::CanBeUsed() const {
    const Battleground& battle = Battleground::Current();
    return battle.Commander() && std::ranges::count_if(battle.heroes.All(), [](const auto& hero) {
                                     return hero && hero->CanBeSelected();
                                 }) >= 2;
}

std::string UISwitchPlayerButton::UnavailableReason() const {
    return Battle().CurrentPhase() == Phase::PlayerPlanification ? "OnlyOneCanMove"
                                                                 : BattleUI::WrongPhaseReason();
}

/// Hides the key when there is no hero to switch to. The bed stays, so only the key shows it.
void UISwitchPlayerButton::UpdateIcon() {
    AnimatedVisibility::Show(*key, CanBeUsed());
}

void UISwitchPlayerButton::OnClick() {
    if (CanBeUsed()) Battleground::Current().Commander()->CycleSelection();
}

}  // namespace quib
