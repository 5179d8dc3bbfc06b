#pragma once

#include "workshop/stats/Stats.h"

namespace engine {
struct Finger;
}

namespace quib {

/// Toggles the stats when five fingers touch the screen, or Alt+S is pressed. Each tap on the stats adds a
/// line; the tap after the last one hides them.
class StatsManager : public Component {
public:
    /// May be null.
    static StatsManager* Instance();

    bool ShowStats() const;
    void SetShowStats(bool value);
    void Toggle() { SetShowStats(!ShowStats()); }

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void FingerDown(const Finger&);
    void OnStatsClick(Stats& stats);

    Stats::Styling style = World::Current().Part<Stats::Defaults>().defaultStyling;

    BOOST_DESCRIBE_CLASS(StatsManager, (Component), (), (), (style))
};

}  // namespace quib
