#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"

namespace quib {

class AchievementsBackend;

/// An achievement, with its name in each store.
struct AchievementId {
    std::string_view identifier;  // such as "aid_kill_100"
    std::string_view googlePlay;  // the store's own identifier; empty: uses ours
    std::string_view gameCore;
    int maxValue = 0;  // number of steps of a progressive one; 0 if it is unlocked at once
    bool gameCenterGroup = false;

    std::string GetIdentifierFor(const AchievementsBackend& backend) const;
};

}  // namespace quib
