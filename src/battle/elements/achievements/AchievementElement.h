#pragma once

#include <string>

#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "game/platform/AchievementTable.h"

namespace quib {

/// Knows whether the level was won in a special way. AchievementTrackers.h has the ways. That brings an
/// achievement, or reaches the side quests to which it is linked.
class AchievementElement : public DummyElement, public ISignalSender<TriggerSignal>, public IHasNeeds {
public:
    /// The level is won.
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
