#pragma once

#include <span>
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
    /// Those that a level can have.
    static std::span<const AchievementId> AchievementsOfLevels();

    void TellNeeds(LevelNeeds& needs) const override;

    std::string achievementId = "TOCHANGE";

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
