#pragma once

#include <string>
#include <vector>

#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "game/platform/AchievementTable.h"

namespace quib {

/// Unlocks an achievement if the level was won in a special way, as listed in AchievementTrackers.h.
class AchievementElement : public DummyElement, public IHasNeeds {
public:
    /// Those that a level can have.
    static std::vector<std::string> GetCanonicalIds();

    /// Called when the level is won.
    virtual bool CheckAchievementReached() const = 0;
    void ReportNeeds(LevelNeeds& needs) const override;

    std::string achievementId = "TOCHANGE";  // one of the ACHIEVEMENTS_LEVEL

protected:
    void OnEnabled() override;
    /// Called when it is enabled. The signals of an earlier time on the field don't count.
    virtual void ResetSignals() {}

private:
    void PhaseChanged(Phase from, Phase to);

    const AchievementId* idStruct = nullptr;

    BOOST_DESCRIBE_CLASS(AchievementElement, (DummyElement), (achievementId), (), ())
};

}  // namespace quib
