#pragma once

#include <memory>
#include <string>

#include "game/platform/PlatformTask.h"

namespace quib {

/// Implements one or more services on a platform, such as a store or the local preferences. Derives from the
/// backend class of each service, and from Component or Tracked:
///
///     class GooglePlay : public Component, public AchievementsBackend, public StorageBackend
class PlatformBackend {
public:
    virtual ~PlatformBackend() = default;

    /// Not only for logging: it also selects a store's own names for achievements.
    virtual std::string Identifier() const = 0;
    /// Reads use the backend with the highest priority. Writes go to all.
    virtual int Priority() const { return 0; }

    /// Called once, by the first service the backend is registered with.
    virtual std::shared_ptr<PlatformTask> Load() { return PlatformTask::Done(); }
    /// Also true if loading has failed.
    bool IsLoaded() const { return loadingTask && loadingTask->IsOver(); }

    std::shared_ptr<PlatformTask> loadingTask;
};

}  // namespace quib
