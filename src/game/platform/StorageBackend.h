#pragma once

#include "game/platform/PlatformBackend.h"

namespace quib {

/// Stores texts by key.
class StorageBackend : public virtual PlatformBackend {
public:
    using PlatformBackend::Load;

    /// Completes once the text is safely stored, as far as the platform can tell.
    virtual std::shared_ptr<PlatformTask> Save(const std::string& key, std::string data) = 0;
    /// The result is empty if there is no such key.
    virtual std::shared_ptr<PlatformTask> Load(const std::string& key) = 0;
    virtual void Remove(const std::string& key) = 0;
    /// Returns only when everything is safely stored, because the game may be about to end.
    virtual void Flush() {}

    /// Raised when another device has changed these keys.
    Multicast<std::vector<std::string>> OnKeysChangedExternally;
};

}  // namespace quib
