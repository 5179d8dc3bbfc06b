/*
 * Keeps the backends of one service, chooses the active one and sees to their loading. Registering
 * a backend that fits updates the choice and starts loading if needed; once a loading task is
 * over, DropFailed removes what has failed. The list holds Refs that can be null, so the methods
 * that walk through it use Backends, which returns only the live ones.
 */
#include "game/platform/PlatformService.h"

#include <algorithm>

#include "engine/basics/Time.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"

namespace quib {

bool PlatformService::TryRegisterBackend(PlatformBackend& backend) {
    // The result tells whether the backend fits this service, not whether it was added: a known or
    // failed one also gives true.
    if (!Fits(backend)) return false;
    Register(backend);
    return true;
}

bool PlatformService::TryUnregisterBackend(PlatformBackend& backend) {
    if (!Fits(backend)) return false;
    if (std::erase(backends, &backend) > 0) UpdateActiveBackend();
    return true;
}

void PlatformService::Register(PlatformBackend& backend) {
    bool isKnown = std::ranges::find(backends, Ref(&backend)) != backends.end();
    if (isKnown || (backend.loadingTask && backend.loadingTask->HasFailed())) return;
    backends.push_back(&backend);
    UpdateActiveBackend();
    if (!backend.IsLoaded()) StartLoading(backend);
}

void PlatformService::StartLoading(PlatformBackend& backend) {
    // The task belongs to the backend, so a second service finds it set and only subscribes.
    if (!backend.loadingTask) backend.loadingTask = backend.Load();
    if (!backend.loadingTask)
        backend.loadingTask = PlatformTask::Failure("Platformer: Backend '" + backend.Identifier() +
                                                    "' did not return a loading task from Load()");
    backend.loadingTask->OnOver.Subscribe(this, &PlatformService::DropFailed);
    // Covers a task that had already failed before the subscription.
    DropFailed();
}

void PlatformService::DropFailed() {
    // Backends returns a new list, so removing from the original doesn't disturb the loop.
    for (PlatformBackend* backend : Backends()) {
        if (!backend->loadingTask || !backend->loadingTask->HasFailed()) continue;
        TryUnregisterBackend(*backend);
        LogError("Platformer: Backend '{0}' failed to load\n{1}.", backend->Identifier(),
                 backend->loadingTask->Text());
    }
}

void PlatformService::UpdateActiveBackend() {
    PlatformBackend* best = nullptr;
    // On a tie the later one wins: with priorities 0, 100 and 100 it is the third.
    for (PlatformBackend* backend : Backends())
        if (!best || backend->Priority() >= best->Priority()) best = backend;
    if (active == best) return;
    LogInfo("{0}: Changing ActiveBackend to '{1}'", Identifier(), best ? best->Identifier() : "<none>");
    PlatformBackend* before = active.Get();
    // Set before the event, so that its handlers already see the new backend.
    active = best;
    ActiveBackendChanged(before, best);
}

PlatformService::BackendList<PlatformBackend> PlatformService::Backends() const {
    BackendList<PlatformBackend> alive;
    for (const Ref<PlatformBackend>& backend : backends)
        if (backend) alive.push_back(backend.Get());
    return alive;
}

bool PlatformService::CheckHasBackendOrWarn() const {
    if (!Backends().empty()) return true;
    LogWarning("{0}: No service backends registered.", Identifier());
    return false;
}

const PlatformBackend* PlatformService::FindLoading() const {
    for (const PlatformBackend* backend : Backends())
        if (!backend->IsLoaded()) return backend;
    return nullptr;
}

bool PlatformService::IsLoaded() const {
    // Without backends there is nothing to wait for, which counts as loaded.
    return !CheckHasBackendOrWarn() || !FindLoading();
}

Routine PlatformService::WaitForLoad(double until) {
    // Searches again each frame, so backends that were dropped or added meanwhile are taken into
    // account.
    while (const PlatformBackend* backend = FindLoading()) {
        // The limit is a point on the real clock, not a duration.
        if (World::Current().time.Exact(Clock::Real) >= until) {
            LogWarning("{0}: Backend '{1}' doesn't answer; the game goes on without it for now", Identifier(),
                       backend->Identifier());
            co_return;
        }
        co_await NextFrame();
    }
}

}  // namespace quib
