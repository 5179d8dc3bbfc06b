/*
 * Turns the fields of each event into text attributes and passes them to the Analytics service
 * through the static Send at the top. Without a service or an active backend, the event is dropped
 * there, before Analytics::Send could log it.
 */
#include "game/analytics/QuibAnalytics.h"

#include <charconv>

#include "engine/fields/Enums.h"
#include "game/platform/Platformer.h"

namespace quib::QuibAnalytics {

static void Send(const AnalyticsId& id, const AnalyticsAttributes& attributes) {
    auto* service = Platformer::Current().GetService<Analytics>();
    if (service && service->ActiveBackend()) service->Send(id, attributes);
}

/// Independent of the system's locale.
static std::string TextOf(float number) {
    // The shortest text that reads back as the same number, so 12.5 becomes "12.5". to_chars adds
    // no terminating zero, so the returned end pointer sets the length.
    char digits[32];
    return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

void LevelEnd::Send() const {
    AnalyticsAttributes attributes{
        {"level_identifier", levelIdentifier},
        {"type", std::string(NameOf(type))},
        {"location_quib_x", std::to_string(locationQuib.x)},
        {"location_quib_y", std::to_string(locationQuib.y)},
        {"location_zendri_x", std::to_string(locationZendri.x)},
        {"location_zendri_y", std::to_string(locationZendri.y)},
        {"duration", TextOf(duration)},
    };
    if (!killedBy.empty()) attributes["killed_by"] = killedBy;
    // Needs the qualified name, because a plain Send would find the member function, which takes
    // no arguments.
    QuibAnalytics::Send(Id, attributes);
}

void ItemFound::Send() const {
    QuibAnalytics::Send(Id, {{"identifier", identifier}});
}

void SubQuestCleared::Send() const {
    QuibAnalytics::Send(
        Id, {{"level_identifier", levelIdentifier}, {"objective_identifier", objectiveIdentifier}});
}

void GameCompleted::Send() const {
    QuibAnalytics::Send(Id, {});
}

}  // namespace quib::QuibAnalytics
