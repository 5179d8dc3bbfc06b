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

/// Reports what happens in the game, so that we can make it better. Nothing is recorded unless the game is
/// set up for it.
class Analytics : public PlatformServiceOf<AnalyticsBackend> {
public:
    /// An event with this name is one that the service doesn't want.
    static constexpr std::string_view IgnoreEvent = "ANALYTICS_IGNORE_EVENT";

    std::string Identifier() const override { return "Analytics"; }

    void Send(const AnalyticsId& id, const AnalyticsAttributes& attributes);
};

}  // namespace quib
