#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"

namespace quib {

class AchievementsBackend;

/// An achievement, and what the stores call it.
struct AchievementId {
    std::string_view identifier;  // "aid_kill_100"
    std::string_view googlePlay;  // as that store has named it; until then it hears our own name
    std::string_view gameCore;
    int maxValue = 0;  // of one that counts up; 0 for one that is reached at once
    bool gameCenterGroup = false;

    std::string GetIdentifierFor(const AchievementsBackend& backend) const;
};

}  // namespace quib
