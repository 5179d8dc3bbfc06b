/*
 * Hands an event to the loaded analytics backends, each under the name that its service uses. The
 * event is logged before the backends are checked, so it shows up in the log even if nobody
 * receives it.
 */
#include "game/analytics/Analytics.h"

#include "engine/log/Log.h"

namespace quib {

// A service that is neither of the two named here gets the plain identifier.
std::string AnalyticsId::GetIdentifierFor(const AnalyticsBackend& backend) const {
    const std::string service = backend.Identifier();
    return std::string(service == "SwitchAnalytics"    ? switchName
                       : service == "TrackerAnalytics" ? tracker
                                                       : identifier);
}

void Analytics::Send(const AnalyticsId& id, const AnalyticsAttributes& attributes) {
    Check(!id.identifier.empty(), "Analytics.Send: An event needs a name");
    std::string lines;
    for (const auto& [key, value] : attributes)
        lines += (lines.empty() ? "" : "\n") + key + ": " + value;
    LogInfo("Analytics Event '{0}':\n{1}", id.identifier, lines);
    if (!CheckHasBackendOrWarn()) return;
    for (AnalyticsBackend* backend : AllBackends()) {
        // The event isn't kept for later: a backend that is still loading misses it, while the
        // others still receive it.
        if (!backend->IsLoaded()) {
            LogWarning("Analytics.Send: Cannot report '{0}' to '{1}', backend still loading", id.identifier,
                       backend->Identifier());
            continue;
        }
        const std::string name = id.GetIdentifierFor(*backend);
        Check(!name.empty(), "Analytics.Send: '{0}' has no name for '{1}'", id.identifier,
              backend->Identifier());
        if (name != IgnoreEvent) backend->OnEvent(name, attributes);
    }
}

}  // namespace quib
