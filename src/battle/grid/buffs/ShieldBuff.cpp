/*
 * Lets a shield absorb damage before the bearer's hitpoints change. ApplyBuff listens on the
 * hitpoint container rather than the bearer, so HitpointsWillChange also runs for hits on others
 * in the same group. It reduces the pending change in place and hands the loss to SetHitpoints,
 * which clamps, notifies and finally expires the shield at 0.
 */
#include "battle/grid/buffs/ShieldBuff.h"

#include <algorithm>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_VALUE(ShieldBuffConfig, BuffConfiguration)
REGISTER_COMPONENT(ShieldBuff)

ElementBuff* ShieldBuffConfig::AddBuff(CellElement& target) const {
    return &AddNewBuff<ShieldBuff>(target, *this);
}

ShieldBuff* ShieldBuff::Of(const CellElement& element) {
    auto ownOf = [](const CellElement& one) {
        auto* shield = one.GetBuff<ShieldBuff>();
        // An unbreakable shield holds a negative number of hitpoints, so this test leaves it out
        // along with spent ones.
        return shield && !shield->HasExpired() && shield->Hitpoints() > 0 ? shield : nullptr;
    };
    ShieldBuff* shield = ownOf(element);
    if (!shield && element.Hitpoints())
        for (const Ref<CellElement>& member : element.Hitpoints()->Container().GroupElements())
            if (member && (shield = ownOf(*member))) break;
    return shield;
}

void ShieldBuff::ApplyBuff() {
    if (!Check(Element()->Hitpoints(), "ShieldBuff: Target has no HitpointsModule, cannot apply buff"))
        return Expire();
    WhileEnabled(Element()->Hitpoints()->Container().OnHitpointsWillChange, &ShieldBuff::HitpointsWillChange);
    hitpoints = config.hitpoints;
    maxHitpoints = config.maxHitpoints > 0 ? config.maxHitpoints : config.hitpoints;
    ElementBuff::ApplyBuff();
}

void ShieldBuff::HitpointsWillChange(HitpointsEventArgs& change) {
    if (change.hitpointsDelta > 0 || !Holds(change.attack)) return;
    change.resultFlags = change.resultFlags | DamageResult::ShieldDamaged;
    if (config.hitpoints < 0) {
        change.hitpointsDelta = 0;
        return;
    }
    // The part of a hit that the shield can't cover stays in the change. With 3 hitpoints, a
    // change of -5 leaves -2 for the bearer, while -2 leaves 0 and a shield of 1. A probe gets the
    // same answer, but costs the shield nothing.
    const int rest = hitpoints + change.hitpointsDelta;
    change.hitpointsDelta = std::min(rest, 0);
    if (!change.attack.isProbe) SetHitpoints(rest);
}

bool ShieldBuff::Holds(const ElementAttack& attack) const {
    if (HasAny(attack.damageType, DamageType::Pierce)) return false;
    const auto* bearer = dynamic_cast<const MovingElement*>(Element());
    if (!config.forwardOnly || !bearer) return true;
    if (HasAny(attack.damageType, DamageType::PierceDirectional)) return false;
    const Ref<CellElement> attacker = attack.AttackerOrOrigin();
    if (!attacker || !attacker->MainCell() || !bearer->MainCell()) return true;
    // An attack travelling (0, 1) comes from (0, -1), hence the minus. Without a direction, the
    // attacker's position decides.
    const glm::ivec2 from =
        attack.direction != glm::ivec2(0)
            ? -attack.direction
            : GridTraversal::DirectionTo(*bearer, attacker->MainCell()->coords, bearer->Direction());
    return from == bearer->Direction();
}

void ShieldBuff::SetHitpoints(int value) {
    const int old = hitpoints;
    value = std::min(std::max(0, value), maxHitpoints);
    if (value == old) return;
    hitpoints = value;
    OnShieldHitpointsChanged(*this, value - old);
    if (hitpoints == 0)
        Expire();
    else if (value < old)
        Use();
}

void ShieldBuff::SetMaxHitpoints(int value) {
    if (value == maxHitpoints) return;
    maxHitpoints = value;
    if (maxHitpoints < hitpoints)
        SetHitpoints(maxHitpoints);
    else
        OnShieldHitpointsChanged(*this, 0);
}

}  // namespace quib
