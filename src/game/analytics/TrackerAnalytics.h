#pragma once

#include "game/analytics/Analytics.h"

namespace quib {

/// Tells the tracker that the game was completed. Other events aren't meant for it.
class TrackerAnalytics : public Tracked, public AnalyticsBackend {
public:
    /// Whether there is a tracker.
    static bool IsAvailable();

    std::string Identifier() const override { return "TrackerAnalytics"; }
    int Priority() const override { return 100; }
    void OnEvent(const std::string& eventName, const AnalyticsAttributes& attributes) override;
};

}  // namespace quib
