/*
 * Picks the name by which a store knows an achievement and falls back on our identifier, which
 * GameCenter gets as "grp.aid_kill_100" if gameCenterGroup is set.
 */
#include "game/platform/AchievementId.h"

#include "game/platform/Achievements.h"

namespace quib {

std::string AchievementId::GetIdentifierFor(const AchievementsBackend& backend) const {
    const std::string store = backend.Identifier();
    if (store == "GooglePlay" && !googlePlay.empty()) return std::string(googlePlay);
    if (store == "GameCore") return std::string(gameCore);
    if (store == "GameCenter" && gameCenterGroup) return "grp." + std::string(identifier);
    return std::string(identifier);
}

}  // namespace quib
