#pragma once

#include "core/data/StoredDictionary.h"
#include "game/platform/PlatformService.h"

namespace quib {

class AnalyticsBackend;

/// An event, and what the services call it.
struct AnalyticsId {
    std::string_view identifier;
    std::string_view switchName;
    std::string_view tracker;

    std::string GetIdentifierFor(const AnalyticsBackend& backend) const;
};

using AnalyticsAttributes = StoredDictionary<std::string, std::string>;

class AnalyticsBackend : public virtual PlatformBackend {
public:
    virtual void OnEvent(const std::string& eventName, const AnalyticsAttributes& attributes) = 0;
};

/// Tells what happens in the game to whoever makes it better. Nobody listens unless the game is set up so.
class Analytics : public PlatformServiceOf<AnalyticsBackend> {
public:
    /// As the name of an event: this service doesn't want it.
    static constexpr std::string_view IgnoreEvent = "ANALYTICS_IGNORE_EVENT";

    std::string Identifier() const override { return "Analytics"; }

    void Send(const AnalyticsId& id, const AnalyticsAttributes& attributes);
};

}  // namespace quib
