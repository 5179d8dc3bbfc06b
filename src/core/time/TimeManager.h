#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/frame/World.h"

namespace quib {

/// The only code that writes the time scale. Whatever wants the game's time to run slower, faster or not at
/// all requests that in its own name, so that a pause menu, a hero's death and a slow motion may overlap:
///
///     TimeManager::SetTimeScale(*this, 0, TimeManager::pause);
///     ...
///     TimeManager::ResetTimeScale(*this);
///
/// The highest priority wins; among equals, the latest request. Without any, time runs at 1.
class TimeManager : public WorldPart {
public:
    TimeManager();

    // Priorities: for brief effects, for scenes of the story, and for pauses.
    static constexpr int effect = 0, scene = 10, pause = 100;

    /// Replaces the owner's earlier request.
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

    std::vector<TimeScaleChange> changes;  // in the order of the requests
};

}  // namespace quib
