/*
 * Stores a hero's special attack charge next to the provisional charge of planned pickups.
 * SetCharge and SetProvisionalCharge both end in Combine, which keeps the clamped sum and reports
 * it when it changes. The static queries read the buff of the main player.
 */
#include "battle/grid/buffs/SpecialAttackBuff.h"

#include <algorithm>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_VALUE(SpecialAttackBuffConfig, BuffConfiguration)
REGISTER_COMPONENT(SpecialAttackBuff)

ElementBuff* SpecialAttackBuffConfig::AddBuff(CellElement& target) const {
    auto* buff = target.GetBuff<SpecialAttackBuff>();
    if (!buff) return &AddNewBuff<SpecialAttackBuff>(target, *this);
    // The existing buff keeps its own maximum: at 7 of 10, adding 5 gives 10, whatever maximum the
    // new config has.
    buff->SetCharge(buff->Charge() + charge);
    return buff;
}

const SpecialAttackBuff* SpecialAttackBuff::OfMainPlayer() {
    const MovingElement* player = Battle().MainPlayer();
    return player ? player->GetBuff<SpecialAttackBuff>() : nullptr;
}

bool SpecialAttackBuff::IsFullCharge() {
    const SpecialAttackBuff* buff = OfMainPlayer();
    return buff && buff->charge == buff->MaxCharge();
}

bool SpecialAttackBuff::IsProvisionalFullCharge() {
    const SpecialAttackBuff* buff = OfMainPlayer();
    // The raw sum may exceed the maximum, so this compares with >= where IsFullCharge can use
    // equality on the clamped charge.
    return buff && buff->charge + buff->provisionalCharge >= buff->MaxCharge();
}

void SpecialAttackBuff::ApplyBuff() {
    SetCharge(config.charge);
    ElementBuff::ApplyBuff();
}

void SpecialAttackBuff::SetCharge(int value) {
    const int old = charge;
    value = std::min(std::max(0, value), MaxCharge());
    if (value == old) return;
    charge = value;
    // Unchanged values have returned above, so this runs on reaching the maximum, not on staying
    // there. The combined charge still has its old value here.
    if (charge == MaxCharge()) Battle().OnSpecialAttackCharged();
    Combine();
    OnChargeChanged(*this, charge - old);
}

void SpecialAttackBuff::SetProvisionalCharge(int value) {
    if (value == provisionalCharge) return;
    Check(value >= 0, "the planned pickups charge a special attack by {0}", value);
    provisionalCharge = value;
    Combine();
}

void SpecialAttackBuff::Combine() {
    const int old = combinedCharge;
    combinedCharge = std::min(std::max(0, charge + provisionalCharge), MaxCharge());
    if (combinedCharge != old) OnCombinedChargeChanged(*this, combinedCharge - old);
}

}  // namespace quib
