/*
 * Changes an element's maximum hitpoints while the buff lasts and takes the change back on
 * removal.
 */
#include "battle/grid/buffs/LifeBuff.h"

#include "battle/grid/field/CellElement.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_VALUE(LifeBuffConfig, BuffConfiguration)
REGISTER_COMPONENT(LifeBuff)

ElementBuff* LifeBuffConfig::AddBuff(CellElement& target) const {
    return &AddNewBuff<LifeBuff>(target, *this);
}

void LifeBuff::ApplyBuff() {
    HitpointsModule* module = Element()->Hitpoints();
    if (!Check(module, "LifeBuff: Target '{0}' has no HitpointsModule, cannot apply buff", Owner().Name()))
        return Expire();
    HitpointsContainer& container = module->Container();
    // The maximum goes first to make room: 7 of 10 with a buff of 5 becomes 7 of 15, then 12 of
    // 15. A buff of -3 gives 7 of 7.
    container.SetMaxHitpoints(container.MaxHitpoints() + config.hitpoints);  // clamps the hitpoints as well
    if (config.hitpoints > 0)
        container.ChangeHitpoints(container.Hitpoints() + config.hitpoints, {.origin = Element()});
    isGiven = true;
    ElementBuff::ApplyBuff();
}

void LifeBuff::RemoveBuff() {
    // Without a hitpoints module ApplyBuff expires before setting isGiven, so nothing is
    // subtracted that was never added.
    if (HitpointsModule* module = Element() ? Element()->Hitpoints() : nullptr; module && isGiven)
        module->Container().SetMaxHitpoints(module->MaxHitpoints() - config.hitpoints);
    ElementBuff::RemoveBuff();
}

}  // namespace quib
