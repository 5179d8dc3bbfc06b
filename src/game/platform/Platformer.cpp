/*
 * Brings services and backends together, whichever is added first. A new service is offered the
 * backends known so far, and a new backend is offered to the services known so far; the service
 * itself decides whether it fits.
 */
#include "game/platform/Platformer.h"

#include <algorithm>

#include "engine/basics/Time.h"
#include "engine/log/Log.h"

namespace quib {

bool Platformer::CheckIsNew(const PlatformService* known) {
    if (known) LogWarning("Platformer: Service '{0}' is already loaded", known->Identifier());
    return !known;
}

void Platformer::Add(std::unique_ptr<PlatformService> service) {
    PlatformService& added = *services.emplace_back(std::move(service));
    // Iterates over a copy, so the loop stays valid if registering a backend changes the list.
    for (const Ref<PlatformBackend>& backend : std::vector(backends))
        if (backend) added.TryRegisterBackend(*backend);
}

bool Platformer::HasService(std::string_view identifier) const {
    return std::ranges::any_of(services,
                               [&](const auto& service) { return service->Identifier() == identifier; });
}

void Platformer::RegisterBackend(PlatformBackend& backend) {
    for (const std::unique_ptr<PlatformService>& service : services)
        service->TryRegisterBackend(backend);
    backends.push_back(&backend);
}

void Platformer::UnregisterBackend(PlatformBackend& backend) {
    auto known = std::ranges::find(backends, Ref(&backend));
    if (known == backends.end()) return;
    backends.erase(known);
    for (const std::unique_ptr<PlatformService>& service : services)
        service->TryUnregisterBackend(backend);
}

Routine Platformer::WaitForLoad() {
    constexpr double longestWait = 3;  // seconds for all services together, about the length of the splash
    // One deadline is shared: if the first service takes 2 seconds, the next has 1 left.
    const double until = World::Current().time.Exact(Clock::Real) + longestWait;
    // Uses an index instead of an iterator, since services can be added while this routine is
    // suspended, which may move the vector's elements.
    for (size_t i = 0; i < services.size(); ++i)
        if (!services[i]->IsLoaded()) co_await services[i]->WaitForLoad(until);
}

}  // namespace quib
