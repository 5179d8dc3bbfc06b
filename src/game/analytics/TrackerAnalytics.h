#pragma once

#include "game/analytics/Analytics.h"

namespace quib {

/// Passes the end of the game on to the tracker; the rest is of no use there.
class TrackerAnalytics : public Tracked, public AnalyticsBackend {
public:
    /// There is a tracker.
    static bool IsAvailable();

    std::string Identifier() const override { return "TrackerAnalytics"; }
    int Priority() const override { return 100; }
    void OnEvent(const std::string& eventName, const AnalyticsAttributes& attributes) override;
};

}  // namespace quib
