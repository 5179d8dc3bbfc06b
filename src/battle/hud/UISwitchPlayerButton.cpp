#include "battle/hud/UISwitchPlayerButton.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "battle/flow/commander/BattleCommander.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UISwitchPlayerButton)

bool UISwitchPlayerButton::CanBeUsed() const {
    const Battleground& battle = Battleground::Current();
    return battle.Commander() && std::ranges::count_if(battle.heroes.All(), [](const auto& hero) {
                                     return hero && hero->CanBeSelected();
                                 }) >= 2;
}

void UISwitchPlayerButton::OnClick() {
    if (CanBeUsed()) Battleground::Current().Commander()->CycleSelection();
}

}  // namespace quib
