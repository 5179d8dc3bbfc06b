#pragma once

#include "game/platform/PlatformBackend.h"

namespace quib {

/// Keeps texts by key.
class StorageBackend : public virtual PlatformBackend {
public:
    using PlatformBackend::Load;

    /// Is over when the text is where it outlasts the game, as far as the platform says so.
    virtual std::shared_ptr<PlatformTask> Save(const std::string& key, std::string data) = 0;
    /// An empty text if there is none.
    virtual std::shared_ptr<PlatformTask> Load(const std::string& key) = 0;
    virtual void Remove(const std::string& key) = 0;
    /// The game may be gone in a moment: returns when all that was saved is safe.
    virtual void Flush() {}

    /// Another device has changed what is kept under these keys.
    Multicast<std::vector<std::string>> OnKeysChangedExternally;
};

}  // namespace quib
