#include "battle/hud/markers/HarmfulThings.h"

#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/field/BattleDriver.h"
#include "battle/grid/field/CellElement.h"
#include "battle/hud/markers/UIHarm.h"
#include "engine/data/Describe.h"
#include "engine/objects/Copy.h"

namespace quib {

REGISTER_COMPONENT(HarmfulThings)

void HarmfulThings::OnEnabled() {
    if (auto* foresight = Get<Foresight>()) WhileEnabled(foresight->OnForetold, &HarmfulThings::PlanForetold);
}

void HarmfulThings::PlanForetold() {
    for (const Ref<CellElement>& element : Battle().AllElements()) {
        const Fate* fate = Foresight::Of(*element);
        if (fate && fate->harms != 0 && !element->Owner().GetInChildren<UIHarm>(Include::All))
            Copy(*row, &element->Owner());
    }
}

}  // namespace quib
