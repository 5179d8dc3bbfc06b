#include "battle/hud/UIMovementDisplay.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/commander/BattleCommander.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIMovementDisplay)

void UIMovementDisplay::OnFrame() {
    const Battleground& battle = Battleground::Current();
    const PlayerElement* hero = battle.Commander() ? battle.Commander()->Selected() : nullptr;
    if (!hero) hero = battle.MainPlayer();
    if (!hero) return;
    const int steps = hero->plan.RemainingSteps();
    label->SetText(std::to_string(steps));
    label->SetColor(steps > 0 ? originalColor : noStepColor);
}

}  // namespace quib
