/*
 * On the death of its element sends an igniting attack to the elements in the cells within range,
 * after an optional effect in the cell where it died.
 */
#include "app/arena/ArenaBlast.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "battle/grid/traversal/GridAreas.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ArenaBlast)

void ArenaBlast::OnModuleEnable() {
    if (auto* hitpoints = Get<HitpointsModule>())
        WhileEnabled(hitpoints->OnDeathDestroy, &ArenaBlast::BlowUp);
}

void ArenaBlast::BlowUp(HitpointsModule&) {
    Cell& center = *Element()->DeathCell();
    if (effect) center.HomeGrid().InstantiateInCell(*effect, center.coords);
    // Attacks can take elements out of the cell, so a copy is walked and Refs that have become
    // empty are skipped.
    for (const Cell* cell : GridTraversal::IterateCellsWithinRange(center, range))
        for (const Ref<CellElement>& element : EnumeratePooledCopy(cell->Elements()))
            if (element)
                element->ReceiveAttack(
                    {.damage = damage, .damageType = DamageType::Ignite, .attacker = Element()});
}

}  // namespace quib
