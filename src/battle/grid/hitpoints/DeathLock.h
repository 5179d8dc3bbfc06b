#pragma once

#include <memory>
#include <vector>

#include "battle/grid/LevelPart.h"
#include "battle/grid/hitpoints/RecordedDeath.h"

namespace quib {

class Cell;
struct HitpointsDepletedEventArgs;

/// While it is on, nobody dies on the screen: elements without hitpoints are off the grid and wait. So the
/// heroes finish what they have begun together, and all its kills can be counted. Then they die in the order
/// in which they were killed.
///
///     DeathLock::Hold lock;
///     co_await quib->Attack();
class DeathLock : public LevelPart {
public:
    static DeathLock& Current() { return World::Current().Part<DeathLock>(); }

    /// It is on as long as there is one of these.
    class Hold {
    public:
        Hold();
        Hold(const Hold&) = delete;
        ~Hold();

    private:
        const Ref<DeathLock> lock;
        const int level;
    };
    /// For blows that go on after the attack that has set them off, such as that of a trap: their kills belong
    /// to it. None if it isn't on.
    std::unique_ptr<Hold> HoldIfOn() const { return IsOn() ? std::make_unique<Hold>() : nullptr; }
    bool IsOn() const { return holds > 0; }
    /// It is off now, even if something still holds it: the level ends, or a new one begins.
    void Release();

    /// When it goes off, the deaths are replayed: the events of the hitpoints are fired once more, now
    /// unlocked. If somebody switches it on again meanwhile, the rest waits for the next time.
    ///
    /// This comes before the replay, so that all deaths are still pending.
    Multicast<> OnDeathLockChange;

    /// In the order of the kills, with those that didn't have to wait.
    const std::vector<RecordedDeath>& PendingDeaths() const { return pendingDeaths; }

    /// All others that lie in this cell and wait were killed by this one, whatever had struck them before.
    void BlameFor(const Cell& cell, CellElement& killer);

    /// A death while the lock is off. Not told of those that are replayed.
    Multicast<const RecordedDeath&> OnUnlockedDeath;
    /// Somebody has no hitpoints left. It comes after the events of his own hitpoints, and again at the
    /// replay.
    Multicast<const HitpointsDepletedEventArgs&> OnAnyHitpointsDepleted;

    /// Elements that wait for their death look like it. Until the lock is switched off.
    bool ShowDeathIdleDuringDeathLock() const { return showDeathIdle; }
    void SetShowDeathIdleDuringDeathLock(bool value) { showDeathIdle = value; }

    /// For hitpoints that have just been used up.
    void Record(const RecordedDeath& death);

protected:
    void ForgetLevel() override;

private:
    void SetHolds(int value);
    void Replay();

    int holds = 0;
    int level = 0;  // counts the releases: holds from before one don't count any more
    bool showDeathIdle = true;
    std::vector<RecordedDeath> pendingDeaths;
    std::vector<RecordedDeath> releasedDeaths;  // all know of them; the next one dies first
};

}  // namespace quib
