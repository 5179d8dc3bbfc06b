/*
 * Gives status effects to struck elements and ends them again. GiveTo renews a running buff of the
 * same configuration class or adds a new one, which registers with its element once enabled. Turns
 * and uses count down separately, and whichever runs out first calls Expire, which destroys the
 * buff.
 */
#include "battle/grid/field/ElementBuff.h"

#include "battle/grid/field/GridBattle.h"
#include "engine/fields/ComponentClass.h"
#include "engine/log/Log.h"

namespace quib {

bool BuffConfiguration::CanAffect(const CellElement& struck) const {
    return struck.Is(ElementKind::Player | ElementKind::Enemy) && MissingRequirement(struck).empty();
}

void BuffConfiguration::GiveTo(CellElement& struck) const {
    if (!CanAffect(struck)) return;
    for (const Ref<ElementBuff>& buff : struck.AllBuffs()) {
        const BuffConfiguration& other = buff->Configuration();
        // Classes are compared, not values, and the buff keeps its own configuration: if one for 2
        // turns strikes an element whose buff has 3, that buff goes back to 3.
        if (!buff->HasExpired() && typeid(other) == typeid(*this)) return buff->RenewTurns();
    }
    AddBuff(struck);
}

/// Deactivating its object ends a buff for good; activating it again doesn't bring the buff back.
void ElementBuff::OnEnabled() {
    if (hasExpired) return;
    auto* target = Get<CellElement>();
    const std::string_view missing = target ? Configuration().MissingRequirement(*target) : "CellElement";
    if (!missing.empty()) {
        LogError("Buff {0} has no target {1} on {2}", Class().name, missing, Owner().Name());
        return Expire();
    }
    element = target;
    if (Configuration().turns > 0) {
        RenewTurns();
        if (GridBattle* battle = GridBattle::Main())
            WhileEnabled(battle->OnPhaseChanged, &ElementBuff::PhaseChanged);
    }
    if (Configuration().uses > 0) remainingUses = Configuration().uses;
    isActive = true;
    ApplyBuff();
}

void ElementBuff::OnDisabled() {
    // Only a buff that found its target was active, so one that failed to start has nothing to
    // take back.
    if (std::exchange(isActive, false)) RemoveBuff();
    if (!hasExpired) Expire();
}

void ElementBuff::ApplyBuff() {
    element->RegisterBuff(*this);
}

void ElementBuff::RemoveBuff() {
    if (element) element->UnregisterBuff(*this);
}

void ElementBuff::Expire() {
    hasExpired = true;
    Destroy();
}

void ElementBuff::Use() {
    if (remainingUses > 0 && --remainingUses == 0) Expire();
}

void ElementBuff::RenewTurns() {
    if (Configuration().turns > 0) remainingTurns = Configuration().turns;
}

/// A turn ends with the hazards phase, so the turn in which the buff was added counts as its first.
void ElementBuff::PhaseChanged(Phase from, Phase) {
    // With 2 turns, the first end of the hazards phase leaves 1 and the second expires the buff.
    if (from == Phase::Hazards && remainingTurns > 0 && --remainingTurns == 0) Expire();
}

}  // namespace quib
