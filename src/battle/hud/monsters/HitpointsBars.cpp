#include "battle/hud/monsters/HitpointsBars.h"

#include "battle/grid/field/GridBattle.h"
#include "battle/hud/monsters/HitpointsBar.h"
#include "engine/data/Describe.h"
#include "engine/objects/Copy.h"

namespace quib {

REGISTER_COMPONENT(HitpointsBars)

void HitpointsBars::OnEnabled() {
    WhileEnabled(Battle().OnElementAddedToGrid, &HitpointsBars::ElementEntered);
}

void HitpointsBars::ElementEntered(CellElement& element) {
    // Goo falls to any blow, and would only cover the bar of whoever is in its cell.
    constexpr ElementKind without =
        ElementKind::Player | ElementKind::Boss | ElementKind::Pickup | ElementKind::Goo;
    if (!forAll && element.Is(without)) return;
    if (element.Hitpoints() && !element.Owner().GetInChildren<HitpointsBar>(Include::All))
        Copy(*bar, &element.Owner());
}

}  // namespace quib
