/*
 * Changes hitpoints and reports it in stages. Damage and Heal lead to ChangeHitpoints, which lets
 * listeners adjust the change, stores the result and calls Deplete when it falls to 0. Deplete
 * hands a RecordedDeath to the DeathLock, then NotifyDepleted fires the events. For a delayed
 * death the lock calls NotifyDepleted again at the replay, and hitpoints must still be 0 by then.
 */
#include "battle/grid/hitpoints/HitpointsContainer.h"

#include <algorithm>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/DropModule.h"
#include "core/events/Invoke.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {

/// Clamps instead of overflowing: data uses INT_MAX for deadly damage.
static int Saturated(int64_t value) {
    // The lower limit is -INT_MAX, not INT_MIN, so that a result can be negated. With 5 hitpoints
    // and a damage of -INT_MAX, 2147483652 becomes 2147483647.
    constexpr int64_t limit = std::numeric_limits<int>::max();
    return int(std::clamp(value, -limit, limit));
}

HitpointsContainer::HitpointsContainer(int hitpoints, int maxHitpoints, CellElement* element)
    : hitpoints(hitpoints), maxHitpoints(maxHitpoints), element(element) {}

DamageResult HitpointsContainer::Damage(const ElementAttack& attack) {
    // May be negative, so that listeners see the whole blow: 10 hitpoints and 25 damage give -15,
    // a change of -25. If a shield takes 20 of it, 5 hitpoints remain.
    return ChangeHitpoints(Saturated(int64_t(hitpoints) - attack.damage), attack);
}

DamageResult HitpointsContainer::ChangeHitpoints(int newHitpoints, const ElementAttack& attack) {
    const int old = hitpoints;
    // Further blows end here too: at 0, a damage of 5 asks for -5, which isn't 0 either.
    if (newHitpoints != 0 && old == 0 && DeathLock::Current().IsOn()) {
        LogError("Cannot change hitpoints after they have been depleted while death lock is active (on {0}).",
                 element ? element->Owner().Name() : "a group");
        return DamageResult::Died;
    }
    if (newHitpoints == old) return DamageResult::None;

    HitpointsEventArgs change{*this, Saturated(int64_t(newHitpoints) - old), attack};
    OnHitpointsWillChange(change);
    const int changed = std::min(std::max(0, Saturated(int64_t(old) + change.hitpointsDelta)), maxHitpoints);
    // Listeners took the whole change, or the clamp did, as when healing at the maximum.
    if (changed == old) return change.resultFlags;
    if (!attack.isProbe) {
        hitpoints = changed;
        InvokeWithCatch(OnHitpointsChanged, {*this, changed - old, attack});
    }
    // Only a fall from above 0 to 0 is a death.
    if (old <= 0 || changed != 0)
        return change.resultFlags | (changed >= old ? DamageResult::Healed : DamageResult::Damaged);
    if (!attack.isProbe) Deplete(-old, attack);
    return change.resultFlags | DamageResult::Died;
}

void HitpointsContainer::SetMaxHitpoints(int value) {
    if (value == maxHitpoints) return;
    const int old = hitpoints;
    maxHitpoints = value;
    hitpoints = std::min(std::max(0, hitpoints), maxHitpoints);
    OnMaxHitpointsChanged(*this);
    if (hitpoints != old) OnHitpointsChanged({*this, hitpoints - old, {}});
}

void HitpointsContainer::Deplete(int delta, const ElementAttack& attack) {
    // A group's container has no element of its own, so the member that was hit counts as the dead
    // one.
    RecordedDeath death{.container = this,
                        .element = element ? element : attack.target,
                        .hitpointsDelta = delta,
                        .attack = attack};
    if (const auto& killer = attack.AttackerOrOrigin()) death.attackerTemplate = killer->TemplateOrGroup();
    if (const auto& dead = death.element) {
        // Must happen before NotifyDepleted, whose listeners may take the element off the grid. A
        // DeathCell that is already set is kept.
        if (dead->MainCell() && !dead->DeathCell()) dead->SetDeathCell(dead->MainCell());
        if (auto* drops = dead->Get<DropModule>()) {
            death.guaranteedDrop = drops->guaranteed;
            death.disableDrops = drops->disableDrops;
        }
    }
    // Recorded first, so that with the lock on, listeners find this death among the PendingDeaths.
    DeathLock::Current().Record(death);
    NotifyDepleted(death);
}

void HitpointsContainer::NotifyDepleted(const RecordedDeath& death) {
    Check(hitpoints == 0, "{0} dies with {1} hitpoints", element ? element->Owner().Name() : "a group",
          hitpoints);
    DeathLock& lock = DeathLock::Current();
    const HitpointsDepletedEventArgs args{{*this, death.hitpointsDelta, death.attack},
                                          lock.IsOn() && !ignoresDeathLock,
                                          death.attackerTemplate.Get()};
    InvokeWithCatch(OnHitpointsDepleted, args);
    InvokeWithCatch(lock.OnAnyHitpointsDepleted, args);
}

void HitpointsContainer::AddToGroup(CellElement& member) {
    groupElements.push_back(&member);
}

void HitpointsContainer::RemoveFromGroup(CellElement& member) {
    // Removes one entry. A member that isn't in the group is ignored.
    auto found = std::ranges::find(groupElements, &member);
    if (found != groupElements.end()) groupElements.erase(found);
}

}  // namespace quib
