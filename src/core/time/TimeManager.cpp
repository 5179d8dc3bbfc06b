/*
 * Collects requests for the time scale, one for each owner, and applies the strongest to the
 * world's time. Setting, resetting and the unloading of a scene all end in UpdateTimeScale, which
 * chooses again from the whole list, so an outlived request gives way to the next strongest.
 */
#include "core/time/TimeManager.h"

#include "engine/basics/Time.h"
#include "engine/scenes/Scenes.h"

namespace quib {

TimeManager::TimeManager() {
    World::Current().scenes.OnUnloaded.Subscribe(this, &TimeManager::SceneUnloaded);
}

void TimeManager::SetTimeScale(const Tracked& owner, float timeScale, int priority) {
    auto& manager = World::Current().Part<TimeManager>();
    // Removing the old request first keeps one for each owner and puts the new one last, where it
    // counts as the latest.
    manager.Remove(owner.Id());
    manager.changes.push_back({owner.Id(), timeScale, priority});
    manager.UpdateTimeScale();
}

bool TimeManager::ResetTimeScale(const Tracked& owner) {
    auto& manager = World::Current().Part<TimeManager>();
    if (!manager.Remove(owner.Id())) return false;
    manager.UpdateTimeScale();
    return true;
}

bool TimeManager::Remove(Identity owner) {
    return std::erase_if(changes, [&](const TimeScaleChange& change) { return change.owner == owner; });
}

void TimeManager::UpdateTimeScale() {
    // Owners that are gone must not win below.
    std::erase_if(changes, [](const TimeScaleChange& change) { return !change.owner.IsAlive(); });
    const TimeScaleChange* strongest = nullptr;
    // The >= lets later requests win ties: of the priorities 10, 100 and 100, the last is chosen.
    for (const TimeScaleChange& change : changes)
        if (!strongest || change.priority >= strongest->priority) strongest = &change;
    World::Current().time.SetScale(strongest ? strongest->timeScale : 1);
}

/// An owner that has stopped time may be unloaded with the scene, and could never let it run again.
void TimeManager::SceneUnloaded(const std::string&) {
    if (!changes.empty()) UpdateTimeScale();
}

}  // namespace quib
