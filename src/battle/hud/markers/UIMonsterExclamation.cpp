#include "battle/hud/markers/UIMonsterExclamation.h"

#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/field/BattleDriver.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "battle/hud/markers/UIElementTarget.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIMonsterExclamation)

void UIMonsterExclamation::OnEnabled() {
    const UIAboveHead* row = UI();
    element = row ? row->Target() : nullptr;
    blow = row ? row->Owner().GetInChildren<UIElementTarget>(Include::All) : nullptr;
}

void UIMonsterExclamation::SetShouldBeVisible(bool value) {
    isWanted = value;
    OnFrame();
}

void UIMonsterExclamation::OnFrame() {
    const BattleDriver* battle = BattleDriver::Main();
    const bool isHeroesTurn = battle && (battle->CurrentPhase() == Phase::PlayerPlanification ||
                                         battle->CurrentPhase() == Phase::PlayerResolution);
    const Fate* fate = isHeroesTurn && element && element->Proximity() ? Foresight::Of(*element) : nullptr;
    UIAboveHeadElement::SetShouldBeVisible(fate ? fate->isWoken && !(blow && blow->ShouldBeVisible())
                                                : isWanted);
}

}  // namespace quib
