#pragma once

#include <memory>
#include <string>

#include "game/platform/PlatformTask.h"

namespace quib {

/// What carries out a service on some platform: a store, the local preferences. One object may serve several
/// services; it implements the backend class of each, and is itself an engine object or a Tracked:
///
///     class GooglePlay : public Component, public AchievementsBackend, public StorageBackend
class PlatformBackend {
public:
    virtual ~PlatformBackend() = default;

    /// Not only for the log: stores have their own names for achievements, and are told apart by this.
    virtual std::string Identifier() const = 0;
    /// The highest one is asked; all are told.
    virtual int Priority() const { return 0; }

    /// Called once, by the first service that takes it.
    virtual std::shared_ptr<PlatformTask> Load() { return PlatformTask::Done(); }
    /// Even when that failed.
    bool IsLoaded() const { return loadingTask && loadingTask->IsOver(); }

    std::shared_ptr<PlatformTask> loadingTask;
};

}  // namespace quib
