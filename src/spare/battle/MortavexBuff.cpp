/*
 * Makes the removal of a buff deadly: the configuration adds the buff to an element, and
 * RemoveBuff then damages the element's hitpoints or, if it has none, destroys the owner.
 */
#include "spare/battle/MortavexBuff.h"

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_VALUE(MortavexBuffConfig, BuffConfiguration)
REGISTER_COMPONENT(MortavexBuff)

ElementBuff* MortavexBuffConfig::AddBuff(CellElement& target) const {
    return &AddNewBuff<MortavexBuff>(target, *this);
}

void MortavexBuff::RemoveBuff() {
    ElementBuff::RemoveBuff();
    const GridBattle* battle = GridBattle::Main();
    // Outside a ready level, or without a main cell, the removal kills nothing.
    if (!battle || !battle->IsLevelReady() || !Element() || !Element()->MainCell()) return;
    ElementAttack end{.damage = 999999};
    if (Element()->Hitpoints())
        Element()->Hitpoints()->Damage(end);
    else
        Owner().Destroy();
}

}  // namespace quib
