/*
 * In the planning phase, reads the foreseen outcome for the row's target in each frame and shows a
 * sign if the target is going to be toggled.
 */
#include "battle/hud/markers/UILampSwitch.h"

#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/lighting/LightModule.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UILampSwitch)

void UILampSwitch::OnFrame() {
    const UIAboveHead* row = UI();
    const CellElement* lamp = row ? row->Target() : nullptr;
    const bool isPlanning = lamp && Battle().CurrentPhase() == Phase::PlayerPlanification;
    const ElementOutcome* outcome = isPlanning ? Foresight::Of(*lamp) : nullptr;
    SetShouldBeVisible(outcome && outcome->isToggled);
    if (!ShouldBeVisible()) return;
    const auto* light = lamp->Get<LightModule>();
    // The light still has its present state here, so an enabled one gets the sprite for going out.
    picture->sprite = light && light->IsEnabled() ? goesOut : goesOn;
}

}  // namespace quib
