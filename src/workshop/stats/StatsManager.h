#pragma once

#include "workshop/stats/Stats.h"

namespace engine {
struct Finger;
}

namespace quib {

/// Shows and hides the stats: five fingers on the screen, or Alt and S. A tap on them adds a line, and the
/// one after the last hides them.
class StatsManager : public Component {
public:
    /// The one of the game, or none.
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

    Stats::Styling style;

    BOOST_DESCRIBE_CLASS(StatsManager, (Component), (), (), (style))
};

}  // namespace quib
