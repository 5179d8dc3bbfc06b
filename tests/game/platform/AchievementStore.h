#pragma once

#include "game/platform/Achievements.h"
#include "game/platform/Platformer.h"

namespace quib {

/// Records the player's achievements, one per line. Register it as a backend.
struct AchievementStore : Tracked, AchievementsBackend {
    std::string Identifier() const override { return "Store"; }
    std::shared_ptr<PlatformTask> Load() override { return PlatformTask::Done(); }
    void Achieved(const std::string& id) override { heard += id + "\n"; }
    void Achieved(const std::string& id, int, int) override { steps += id + " "; }

    std::string heard, steps;  // `steps` has those with partial progress
};

}  // namespace quib
