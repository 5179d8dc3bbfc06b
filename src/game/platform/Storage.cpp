/*
 * Fans writes out over the backends, answers reads from the active one, and moves its subscription
 * to external key changes along when another backend becomes active.
 */
#include "game/platform/Storage.h"

#include <stdexcept>

namespace quib {

Storage::Storage() {
    // Subscribed before the first backend is registered, so that no change of the active backend
    // is missed.
    OnActiveBackendChanged.Subscribe(this, &Storage::FollowActiveBackend);
    TryRegisterBackend(preferences);
}

void Storage::Save(const std::string& key, const std::string& data) {
    if (!CheckHasBackendOrWarn()) return;
    for (StorageBackend* backend : AllBackends())
        backend->Save(key, data);
}

std::shared_ptr<PlatformTask> Storage::Load(const std::string& key) {
    // Unlike a write, a read can't just be skipped, because the caller needs a task to wait for.
    if (!ActiveBackend()) throw std::logic_error("Storage.Load: No storage service backends registered.");
    return ActiveBackend()->Load(key);
}

void Storage::Remove(const std::string& key) {
    if (!CheckHasBackendOrWarn()) return;
    for (StorageBackend* backend : AllBackends())
        backend->Remove(key);
}

void Storage::FollowActiveBackend(StorageBackend* from, StorageBackend* to) {
    if (from) from->OnKeysChangedExternally.Unsubscribe(this, &Storage::ForwardChangedKeys);
    if (to) to->OnKeysChangedExternally.Subscribe(this, &Storage::ForwardChangedKeys);
}

}  // namespace quib
