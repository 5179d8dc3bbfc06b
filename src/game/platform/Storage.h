#pragma once

#include "game/platform/PlatformService.h"
#include "game/platform/PrefsStorage.h"

namespace quib {

/// Writes texts to every storage backend, and reads them from the active one. The local preferences are
/// always a backend.
class Storage : public PlatformServiceOf<StorageBackend> {
public:
    Storage();

    std::string Identifier() const override { return "Storage"; }

    void Save(const std::string& key, const std::string& data);
    /// Throws if there is no backend.
    std::shared_ptr<PlatformTask> Load(const std::string& key);
    void Remove(const std::string& key);

    /// Raised for the active storage only.
    Multicast<std::vector<std::string>> OnKeysChangedExternally;

private:
    void FollowActiveBackend(StorageBackend* from, StorageBackend* to);
    void ForwardChangedKeys(const std::vector<std::string>& keys) { OnKeysChangedExternally(keys); }

    PrefsStorage preferences;
};

}  // namespace quib
