#pragma once

#include <string>

#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "game/platform/AchievementTable.h"

namespace quib {

/// Checks whether the level was won in a special way, as listed in AchievementTrackers.h. If so, it unlocks
/// an achievement, or completes the side quests it is linked to.
class AchievementElement : public DummyElement, public ISignalSender<TriggerSignal>, public IHasNeeds {
public:
    /// Called when the level is won.
    virtual bool CheckAchievementReached() const = 0;
    void TellNeeds(LevelNeeds& needs) const override;

    std::string achievementId = "TOCHANGE";  // one of the ACHIEVEMENTS_LEVEL; empty: only for side quests

protected:
    void OnEnabled() override;

private:
    void LevelWon();

    const AchievementId* idStruct = nullptr;

    BOOST_DESCRIBE_CLASS(AchievementElement, (DummyElement), (achievementId), (), ())
};

}  // namespace quib
