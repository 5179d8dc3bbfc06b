#pragma once

#include "game/platform/PlatformService.h"
#include "game/platform/PrefsStorage.h"

namespace quib {

/// Keeps texts by key on every storage of the platform, and reads them from the active one. The local
/// preferences are always among them.
class Storage : public PlatformServiceOf<StorageBackend> {
public:
    Storage();

    std::string Identifier() const override { return "Storage"; }

    void Save(const std::string& key, const std::string& data);
    /// Throws if there is no storage.
    std::shared_ptr<PlatformTask> Load(const std::string& key);
    void Remove(const std::string& key);

    /// On the active storage.
    Multicast<std::vector<std::string>> OnKeysChangedExternally;

private:
    void FollowActiveBackend(StorageBackend* from, StorageBackend* to);
    void ForwardChangedKeys(const std::vector<std::string>& keys) { OnKeysChangedExternally(keys); }

    PrefsStorage preferences;
};

}  // namespace quib
