#include "battle/elements/achievements/AchievementElement.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "game/achievements/AchievementManager.h"

namespace quib {

void AchievementElement::OnEnabled() {
    const auto& all = AchievementTable::ACHIEVEMENTS_LEVEL;
    const auto* found = std::ranges::find(all, achievementId, &AchievementId::identifier);
    idStruct = found != std::end(all) ? found : nullptr;
    if (!Check(idStruct || achievementId.empty(), "AchievementElement: Invalid achievement identifier '{0}'",
               achievementId))
        return SetEnabled(false);
    DummyElement::OnEnabled();
    WhileEnabled(Battle().OnVictory, &AchievementElement::LevelWon);
}

void AchievementElement::LevelWon() {
    if (!idStruct || !CheckAchievementReached()) return;
    if (AchievementManager* achievements = Battleground::Achievements())
        achievements->Achieved(*idStruct, AchievementManager::unique);
    else
        LogInfo("{0} would be achieved, if this weren't only tried out", achievementId);
}

void AchievementElement::TellNeeds(LevelNeeds& needs) const {
    needs.That(idStruct || achievementId.empty(),
               "no level can have the achievement \"" + achievementId + "\"");
    if (!idStruct) needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
