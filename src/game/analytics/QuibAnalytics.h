/*
 * Defines the events as plain structs, each with its values and a constant id that names it for
 * each service. IgnoreEvent in an id keeps the event from that service: the tracker gets only
 * GameCompleted, which in turn isn't sent to SwitchAnalytics.
 */
#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>

#include "game/analytics/Analytics.h"

/// The events the game reports. Fill one in and send it:
///
///     QuibAnalytics::ItemFound{.identifier = item.identifier}.Send();
namespace quib::QuibAnalytics {

struct LevelEnd {
    static constexpr AnalyticsId Id{"LevelEnd", "level_end", Analytics::IgnoreEvent};
    enum class EndType { Undefined = 0, Completion = 1, Death = 2, Abort = 3 };
    // NameOf reads the text for the "type" attribute from this list, so a new value has to be
    // added here too.
    BOOST_DESCRIBE_NESTED_ENUM(EndType, Undefined, Completion, Death, Abort)

    std::string levelIdentifier = {};
    EndType type = EndType::Undefined;
    glm::ivec2 locationQuib = {0, 0};
    glm::ivec2 locationZendri = {0, 0};
    float duration = 0;  // seconds
    std::string killedBy = {};

    void Send() const;
};

struct ItemFound {
    static constexpr AnalyticsId Id{"ItemFound", "item_found", Analytics::IgnoreEvent};

    std::string identifier = {};

    void Send() const;
};

struct SubQuestCleared {
    static constexpr AnalyticsId Id{"SubQuestCleared", "subquest_cleared", Analytics::IgnoreEvent};

    std::string levelIdentifier = {};
    std::string objectiveIdentifier = {};

    void Send() const;
};

struct GameCompleted {
    // The last name must match the text that TrackerAnalytics::OnEvent compares with, or the event
    // is logged as not handled.
    static constexpr AnalyticsId Id{"GameCompleted", Analytics::IgnoreEvent, "Game Completed"};

    void Send() const;
};

}  // namespace quib::QuibAnalytics
