#pragma once

#include <boost/container/small_vector.hpp>
#include <string>
#include <vector>

#include "engine/references/Ref.h"
#include "engine/routines/Routine.h"
#include "game/platform/PlatformBackend.h"

namespace quib {

/// Something that the game wants of whatever platform it runs on: storage, achievements. It passes what it is
/// told to all of its backends, and asks the active one. Those that fail to load are dropped.
class PlatformService : public Tracked {
public:
    virtual std::string Identifier() const = 0;

    /// False if it is a backend for something else.
    bool TryRegisterBackend(PlatformBackend& backend);
    bool TryUnregisterBackend(PlatformBackend& backend);

    /// Each of its backends has loaded, or failed. Warns if there is none, since nothing will then happen.
    bool IsLoaded() const;
    /// Also ends at this time, in real seconds: the player wants to play. A backend that hasn't answered
    /// stays, and serves from when it has loaded.
    Routine WaitForLoad(double until);

protected:
    virtual bool Fits(const PlatformBackend& backend) const = 0;
    virtual void ActiveBackendChanged(PlatformBackend* from, PlatformBackend* to) = 0;

    /// Few, and asked for in every frame.
    template <class T>
    using BackendList = boost::container::small_vector<T*, 4>;

    /// In the order in which they came.
    BackendList<PlatformBackend> Backends() const;
    PlatformBackend* Active() const { return active.Get(); }
    /// False, and a logged warning, if there is none.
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

/// A service whose backends implement this class.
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
    /// The one with the highest priority, the last of equals; or none.
    T* ActiveBackend() const { return dynamic_cast<T*>(Active()); }
    Multicast<T*, T*> OnActiveBackendChanged;  // from, to

    /// The first one of this class, or none.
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
