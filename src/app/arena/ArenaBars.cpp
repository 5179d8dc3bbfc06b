/*
 * Waits for elements that are added to the battle's grid and copies the template bar under the
 * owner of each with hitpoints, unless one is there.
 */
#include "app/arena/ArenaBars.h"

#include "app/arena/HitpointsBar.h"
#include "battle/grid/BattleDriver.h"
#include "engine/data/Describe.h"
#include "engine/objects/Copy.h"

namespace quib {

REGISTER_COMPONENT(ArenaBars)

void ArenaBars::OnEnabled() {
    WhileEnabled(Battle().OnElementAddedToGrid, &ArenaBars::SomebodyCame);
}

void ArenaBars::SomebodyCame(CellElement& element) {
    if (element.Hitpoints() && !element.Owner().GetInChildren<HitpointsBar>(Include::All))
        Copy(*bar, &element.Owner());
}

}  // namespace quib
