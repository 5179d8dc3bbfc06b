#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/frame/World.h"

namespace quib {

/// The only one that writes the time scale. Anything that wants the game's time to run slower, faster or not
/// at all asks for that in its own name, so that a pausing menu, a hero's death and a slow motion may
/// overlap:
///
///     TimeManager::SetTimeScale(*this, 0, TimeManager::pause);
///     ...
///     TimeManager::ResetTimeScale(*this);
///
/// The highest priority wins, among equals the latest. Without a request time runs at 1.
class TimeManager : public WorldPart {
public:
    TimeManager();

    // Priorities: for a moment, for a scene of the story, and for a pause.
    static constexpr int effect = 0, scene = 10, pause = 100;

    /// Takes the place of the owner's earlier request.
    static void SetTimeScale(const Tracked& owner, float timeScale, int priority);
    /// Returns whether the owner had a request.
    static bool ResetTimeScale(const Tracked& owner);

private:
    struct TimeScaleChange {
        Identity owner;
        float timeScale;
        int priority;
    };

    bool Remove(Identity owner);
    void UpdateTimeScale();
    void SceneUnloaded(const std::string& path);

    std::vector<TimeScaleChange> changes;  // in the order in which they were made
};

}  // namespace quib
