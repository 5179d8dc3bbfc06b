/*
 * Forwards the completion of the game to TrackerAPI::Track, without the event's attributes. The
 * name it expects is the tracker name in QuibAnalytics::GameCompleted; other names, or a missing
 * tracker, are logged as errors.
 */
#include "game/analytics/TrackerAnalytics.h"

#include "engine/log/Log.h"
#include "game/analytics/TrackerAPI.h"

namespace quib {

bool TrackerAnalytics::IsAvailable() {
    return TrackerAPI::Instance();
}

void TrackerAnalytics::OnEvent(const std::string& eventName, const AnalyticsAttributes&) {
    TrackerAPI* tracker = TrackerAPI::Instance();
    if (!tracker)
        LogError("TrackerAnalytics: Cannot send event '{0}', TrackerAPI.Instance not set", eventName);
    else if (eventName == "Game Completed")
        tracker->Track(TrackerAPI::Actions::GameCompleted);
    else
        LogError("TrackerAnalytics: Event with id '{0}' not handled.", eventName);
}

}  // namespace quib
