#pragma once

#include <string>

#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "game/platform/AchievementTable.h"

namespace quib {

/// Watches over an achievement of its level, and reports it if the level is won that way.
/// AchievementTrackers.h has the ways.
class AchievementElement : public DummyElement, public IHasNeeds {
public:
    void TellNeeds(LevelNeeds& needs) const override;

    std::string achievementId = "TOCHANGE";  // one of the ACHIEVEMENTS_LEVEL

protected:
    void OnEnabled() override;

    /// The level is won.
    virtual bool CheckAchievementReached() const = 0;

private:
    void LevelWon();

    const AchievementId* idStruct = nullptr;

    BOOST_DESCRIBE_CLASS(AchievementElement, (DummyElement), (achievementId), (), ())
};

}  // namespace quib
