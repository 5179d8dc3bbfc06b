#include "battle/hud/markers/HarmfulThings.h"

#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/field/CellElement.h"
#include "battle/hud/markers/UIHarm.h"
#include "engine/data/Describe.h"
#include "engine/objects/Copy.h"

namespace quib {

REGISTER_COMPONENT(HarmfulThings)

void HarmfulThings::OnEnabled() {
    if (auto* foresight = Get<Foresight>())
        WhileEnabled(foresight->OnHarmForetold, &HarmfulThings::HarmForetold);
}

void HarmfulThings::HarmForetold(CellElement& culprit) {
    if (!culprit.Owner().GetInChildren<UIHarm>(Include::All)) Copy(*row, &culprit.Owner());
}

}  // namespace quib
