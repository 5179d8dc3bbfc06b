#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/frame/World.h"
#include "game/platform/PlatformService.h"

namespace quib {

/// Connects the game's platform services with the platform's backends, in whichever order they are added:
///
///     auto& platformer = Platformer::Current();
///     platformer.UseService<Achievements>();
///     platformer.RegisterBackend(store);
///     co_await platformer.WaitForLoad();
class Platformer : public WorldPart {
public:
    static Platformer& Current() { return World::Current().Part<Platformer>(); }

    template <class Service>
    void UseService() {
        const PlatformService* known = GetService<Service>();
        if (CheckIsNew(known)) Add(std::make_unique<Service>());
    }
    /// Null if the game doesn't use it.
    template <class Service>
    Service* GetService() const {
        for (const std::unique_ptr<PlatformService>& service : services)
            if (auto* found = dynamic_cast<Service*>(service.get())) return found;
        return nullptr;
    }
    bool HasService(std::string_view identifier) const;

    void RegisterBackend(PlatformBackend& backend);
    void UnregisterBackend(PlatformBackend& backend);

    Routine WaitForLoad();

private:
    static bool CheckIsNew(const PlatformService* known);
    void Add(std::unique_ptr<PlatformService> service);

    std::vector<std::unique_ptr<PlatformService>> services;
    std::vector<Ref<PlatformBackend>> backends;
};

}  // namespace quib
