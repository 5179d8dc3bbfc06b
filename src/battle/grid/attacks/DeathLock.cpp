/*
 * Holds back deaths while the lock is on and passes them on, oldest first, when it goes off.
 */
#include "battle/grid/attacks/DeathLock.h"

#include "battle/grid/attacks/HitpointsContainer.h"
#include "core/events/Invoke.h"

namespace quib {

void DeathLock::Set(bool value) {
    if (value == isOn) return;
    isOn = value;
    if (!isOn) showDeathIdle = true;
    InvokeWithCatch(OnDeathLockChange);
    if (!isOn) Replay();
}

void DeathLock::Record(const RecordedDeath& death) {
    if (isOn)
        pendingDeaths.push_back(death);
    else
        InvokeWithCatch(OnUnlockedDeath, death);
}

/// Whoever hears of a death may switch the lock on, and off again.
void DeathLock::Replay() {
    // If a listener locks again during the loop, the rest stays in releasedDeaths and precedes
    // newer deaths at the next unlock.
    releasedDeaths.insert(releasedDeaths.end(), pendingDeaths.begin(), pendingDeaths.end());
    pendingDeaths.clear();
    while (!isOn && !releasedDeaths.empty()) {
        const RecordedDeath death = releasedDeaths.front();
        releasedDeaths.erase(releasedDeaths.begin());
        if (death.container && !death.container->ignoresDeathLock) death.container->TellDepleted(death);
    }
}

// Both lists are cleared first, so unlocking has nothing to replay.
void DeathLock::ForgetLevel() {
    pendingDeaths.clear();
    releasedDeaths.clear();
    Set(false);
}

}  // namespace quib
