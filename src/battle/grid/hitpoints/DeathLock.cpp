/*
 * Counts holds and queues deaths. SetHolds acts only when the lock really switches. Switching it
 * off moves pendingDeaths to releasedDeaths, and Replay announces them one by one until a listener
 * locks again.
 */
#include "battle/grid/hitpoints/DeathLock.h"

#include "battle/grid/field/CellElement.h"
#include "battle/grid/hitpoints/HitpointsContainer.h"
#include "core/events/Invoke.h"

namespace quib {

DeathLock::Hold::Hold() : lock(&Current()), level(lock->level) {
    lock->SetHolds(lock->holds + 1);
}

DeathLock::Hold::~Hold() {
    // A Hold made at level 0 that outlives a Release finds level 1 and leaves the count alone, so
    // it can't cancel a newer Hold.
    if (lock && lock->level == level) lock->SetHolds(lock->holds - 1);
}

void DeathLock::Release() {
    ++level;
    SetHolds(0);
}

void DeathLock::SetHolds(int value) {
    const bool wasOn = IsOn();
    holds = value;
    if (IsOn() == wasOn) return;
    if (!IsOn()) showDeathIdle = true;
    InvokeWithCatch(OnDeathLockChange);
    if (!IsOn()) Replay();
}

void DeathLock::Record(const RecordedDeath& death) {
    if (IsOn())
        pendingDeaths.push_back(death);
    else
        InvokeWithCatch(OnUnlockedDeath, death);
}

void DeathLock::AttributeDeathsIn(const Cell& cell, CellElement& killer) {
    for (RecordedDeath& death : pendingDeaths)
        if (death.element && death.element != &killer && death.element->DeathCell() == &cell)
            death.attackerTemplate = killer.TemplateOrGroup();
}

/// Listeners to a death may switch the lock on and off again.
void DeathLock::Replay() {
    releasedDeaths.insert(releasedDeaths.end(), pendingDeaths.begin(), pendingDeaths.end());
    pendingDeaths.clear();
    while (!IsOn() && !releasedDeaths.empty()) {
        // Copied and removed before anyone is notified, because a listener may cause a nested
        // Replay that changes the vector.
        const RecordedDeath death = releasedDeaths.front();
        releasedDeaths.erase(releasedDeaths.begin());
        if (death.container && !death.container->ignoresDeathLock) death.container->NotifyDepleted(death);
    }
}

void DeathLock::ResetLevelState() {
    // Both lists are emptied before Release, which would otherwise replay the deaths.
    pendingDeaths.clear();
    releasedDeaths.clear();
    Release();
}

}  // namespace quib
