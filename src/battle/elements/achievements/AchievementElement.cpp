#include "battle/elements/achievements/AchievementElement.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "game/achievements/AchievementManager.h"

namespace quib {

std::span<const AchievementId> AchievementElement::AchievementsOfLevels() {
    using All = AchievementTable;
    static constexpr AchievementId ACHIEVEMENTS_LEVEL[] = {
        All::AID_LEVEL_VORN_5_KILL_ALL,         All::AID_LEVEL_VORN_8_NO_DOORS,
        All::AID_LEVEL_VORN_8_ALL_DOORS,        All::AID_LEVEL_TIME_5_REVEAL_ALL_TREES,
        All::AID_LEVEL_TIME_7_REVEAL_ALL_ROOMS, All::AID_LEVEL_GEAR_4_PUSH_4,
        All::AID_LEVEL_GEAR_7_EXPLOSE_4,        All::AID_LEVEL_HELL_7_END_SOLO,
        All::AID_LEVEL_HELL_9_DESTROY_4,        All::AID_LEVEL_SLIME_4_BOUNCE_12,
        All::AID_LEVEL_SLIME_7_LEFT_SIDE,       All::AID_LEVEL_GHOST_8_KILL_GHOSTS,
        All::AID_LEVEL_GHOST_8_NO_KILL,         All::AID_LEVEL_SPY_4_KILL_ALL,
        All::AID_LEVEL_SPY_9_NO_PORTALS_MINES,  All::AID_LEVEL_PRINCESS_6_DESTROY_PORTALS};
    return ACHIEVEMENTS_LEVEL;
}

void AchievementElement::OnEnabled() {
    const auto all = AchievementsOfLevels();
    const auto found = std::ranges::find(all, achievementId, &AchievementId::identifier);
    if (!Check(found != all.end(), "AchievementElement: Invalid achievement identifier '{0}'", achievementId))
        return SetEnabled(false);
    idStruct = &*found;
    DummyElement::OnEnabled();
    WhileEnabled(Battleground::Current().OnVictory, &AchievementElement::LevelWon);
}

void AchievementElement::LevelWon() {
    if (!CheckAchievementReached()) return;
    if (AchievementManager* achievements = Battleground::Achievements())
        achievements->Achieved(*idStruct, AchievementManager::unique);
    else
        LogInfo("{0} would be achieved, if this weren't only tried out", achievementId);
}

void AchievementElement::TellNeeds(LevelNeeds& needs) const {
    needs.That(idStruct, "no level can have the achievement \"" + achievementId + "\"");
}

}  // namespace quib
