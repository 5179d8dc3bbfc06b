#pragma once

#include <algorithm>
#include <boost/container/small_vector.hpp>
#include <string>
#include <vector>

#include "engine/references/Ref.h"
#include "engine/routines/Routine.h"
#include "game/platform/PlatformBackend.h"

namespace quib {

/// A service the game needs from its platform, such as storage or achievements. Writes go to all backends,
/// reads use the active one. Backends that fail to load are removed.
class PlatformService : public Tracked {
public:
    virtual std::string Identifier() const = 0;

    /// Returns false if the backend is for another service.
    bool TryRegisterBackend(PlatformBackend& backend);
    bool TryUnregisterBackend(PlatformBackend& backend);

    /// Whether no backend is still loading. Warns if there are none, because the service then does nothing.
    bool IsLoaded() const;
    /// Gives up at `until`, in real seconds, so that the player can start. A slow backend stays registered
    /// and works once it has loaded.
    Routine WaitForLoad(double until);

protected:
    virtual bool Fits(const PlatformBackend& backend) const = 0;
    virtual void ActiveBackendChanged(PlatformBackend* from, PlatformBackend* to) = 0;

    /// Usually few, and needed every frame.
    template <class T>
    using BackendList = boost::container::small_vector<T*, 4>;

    /// In order of registration.
    BackendList<PlatformBackend> Backends() const;
    PlatformBackend* Active() const { return active.Get(); }
    /// Logs a warning and returns false if there is none.
    bool CheckHasBackendOrWarn() const;

private:
    void Register(PlatformBackend& backend);
    void StartLoading(PlatformBackend& backend);
    void DropFailed();
    void UpdateActiveBackend();
    const PlatformBackend* FindLoading() const;

    std::vector<Ref<PlatformBackend>> backends;
    Ref<PlatformBackend> active;
};

/// A service whose backends implement the class T.
template <class T>
class PlatformServiceOf : public PlatformService {
public:
    using IBackend = T;

    BackendList<T> AllBackends() const {
        BackendList<T> all;
        for (PlatformBackend* backend : Backends())
            all.push_back(dynamic_cast<T*>(backend));
        return all;
    }
    /// The backend with the highest priority, or null. Of equals, the latest wins.
    T* ActiveBackend() const { return dynamic_cast<T*>(Active()); }
    Multicast<T*, T*> OnActiveBackendChanged;  // from, to
    bool IsBackendRegistered(const T& backend) const { return std::ranges::count(AllBackends(), &backend); }

    /// The first backend of this class, or null.
    template <class Wanted>
    Wanted* GetBackend() const {
        for (PlatformBackend* backend : Backends())
            if (auto* found = dynamic_cast<Wanted*>(backend)) return found;
        return nullptr;
    }

protected:
    bool Fits(const PlatformBackend& backend) const override { return dynamic_cast<const T*>(&backend); }
    void ActiveBackendChanged(PlatformBackend* from, PlatformBackend* to) override {
        OnActiveBackendChanged(dynamic_cast<T*>(from), dynamic_cast<T*>(to));
    }
};

}  // namespace quib
