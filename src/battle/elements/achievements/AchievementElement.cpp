/*
 * Ties an achievement to a level that ends in victory. Enabling looks the identifier up in the
 * table and subscribes to the change of phase; at the end of the level the subclass's condition
 * decides whether the manager is told.
 */
#include "battle/elements/achievements/AchievementElement.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "game/achievements/AchievementManager.h"

namespace quib {

std::vector<std::string> AchievementElement::GetCanonicalIds() {
    std::vector<std::string> all;
    for (const AchievementId& one : AchievementTable::ACHIEVEMENTS_LEVEL)
        all.emplace_back(one.identifier);
    return all;
}

void AchievementElement::OnEnabled() {
    ResetSignals();
    const auto& all = AchievementTable::ACHIEVEMENTS_LEVEL;
    const auto* found = std::ranges::find(all, achievementId, &AchievementId::identifier);
    // Points into the table itself; null marks an unknown identifier, which ReportNeeds uses as
    // well.
    idStruct = found != std::end(all) ? found : nullptr;
    // Leaves before the subscription below, so PhaseChanged can follow idStruct without testing
    // it.
    if (!Check(idStruct, "AchievementElement: Invalid achievement identifier '{0}'", achievementId))
        return SetEnabled(false);
    DummyElement::OnEnabled();
    WhileEnabled(Battle().OnPhaseChanged, &AchievementElement::PhaseChanged);
}

/// Waits for the change of phase, as some switches do.
void AchievementElement::PhaseChanged(Phase, Phase to) {
    // The subclass is asked last, and so only about a level that was won.
    if (to != Phase::LevelEnd || !Battleground::Current().HasCompletedLevel() || !CheckAchievementReached())
        return;
    if (AchievementManager* achievements = Battleground::Achievements())
        achievements->Achieved(*idStruct, AchievementManager::unique);
    else
        LogInfo("{0} would be achieved, if this weren't only tried out", achievementId);
}

void AchievementElement::ReportNeeds(LevelNeeds& needs) const {
    std::string known;
    for (const std::string& id : GetCanonicalIds())
        known += (known.empty() ? "" : ", ") + id;
    // The list reads "a, b, c": the first name gets no comma before it.
    needs.Require(idStruct, "no level can have the achievement \"" + achievementId + "\", but only " + known);
}

}  // namespace quib
