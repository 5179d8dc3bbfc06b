#pragma once

#include "engine/fields/StoredDictionary.h"
#include "game/platform/PlatformService.h"

namespace quib {

class AnalyticsBackend;

/// An event, with its name in each analytics service.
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

/// Reports what happens in the game, to help us improve it. Records nothing unless it has been configured.
class Analytics : public PlatformServiceOf<AnalyticsBackend> {
public:
    /// Name for events a service doesn't want.
    static constexpr std::string_view IgnoreEvent = "ANALYTICS_IGNORE_EVENT";

    std::string Identifier() const override { return "Analytics"; }

    void Send(const AnalyticsId& id, const AnalyticsAttributes& attributes);
};

}  // namespace quib
