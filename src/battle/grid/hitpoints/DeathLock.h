#pragma once

#include <memory>
#include <vector>

#include "battle/grid/LevelPart.h"
#include "battle/grid/hitpoints/RecordedDeath.h"

namespace quib {

class Cell;
struct HitpointsDepletedEventArgs;

/// Delays deaths. While it is on, elements without hitpoints leave the grid and wait, so the heroes can
/// finish a joint attack, and all its kills can be counted. Then the victims die in the order of the kills.
///
///     DeathLock::Hold lock;
///     co_await quib->Attack();
class DeathLock : public LevelPart {
public:
    static DeathLock& Current() { return World::Current().Part<DeathLock>(); }

    /// The lock is on while at least one Hold exists.
    class Hold {
    public:
        Hold();
        Hold(const Hold&) = delete;
        ~Hold();

    private:
        const Ref<DeathLock> lock;
        const int level;
    };
    /// For blows that continue after the attack that triggered them, such as a trap's: their kills belong to
    /// the attack. Null if the lock is off.
    std::unique_ptr<Hold> HoldIfOn() const { return IsOn() ? std::make_unique<Hold>() : nullptr; }
    bool IsOn() const { return holds > 0; }
    /// Switches the lock off, even if something still holds it: the level ends, or a new one begins.
    void Release();

    /// Switching the lock off replays the deaths: the events of the hitpoints are fired again, now unlocked.
    /// If a listener switches it on again, the rest waits for the next time.
    ///
    /// Fired before the replay, while all deaths are still pending.
    Multicast<> OnDeathLockChange;

    /// In the order of the kills, including those that didn't have to wait.
    const std::vector<RecordedDeath>& PendingDeaths() const { return pendingDeaths; }

    /// Attributes all other deaths pending in this cell to `killer`, whatever struck them before.
    void AttributeDeathsIn(const Cell& cell, CellElement& killer);

    /// A death while the lock is off. Not fired for replayed deaths.
    Multicast<const RecordedDeath&> OnUnlockedDeath;
    /// Somebody has run out of hitpoints. Fired after his own hitpoints' events, and again at the replay.
    Multicast<const HitpointsDepletedEventArgs&> OnAnyHitpointsDepleted;

    /// Whether elements that wait for their death already look dead. Reset when the lock is switched off.
    bool ShowDeathIdleDuringDeathLock() const { return showDeathIdle; }
    void SetShowDeathIdleDuringDeathLock(bool value) { showDeathIdle = value; }

    /// Called for hitpoints that have just run out.
    void Record(const RecordedDeath& death);

protected:
    void ResetLevelState() override;

private:
    void SetHolds(int value);
    void Replay();

    int holds = 0;
    int level = 0;  // counts releases: holds from before a release no longer matter
    bool showDeathIdle = true;
    std::vector<RecordedDeath> pendingDeaths;
    std::vector<RecordedDeath> releasedDeaths;  // already announced; die one after the other
};

}  // namespace quib
