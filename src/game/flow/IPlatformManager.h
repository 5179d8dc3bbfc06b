#pragma once

#include <memory>

#include "core/Engine.h"
#include "game/platform/PlatformTask.h"

namespace quib {

/// Work that a platform needs done while the game runs, such as tracking who is playing on a console.
class IPlatformManager {
public:
    virtual std::shared_ptr<PlatformTask> Load() = 0;
    /// Called when the game ends or returns to its start.
    virtual void Cleanup() = 0;
    /// Called every frame.
    virtual void Update() = 0;

protected:
    ~IPlatformManager() = default;
};

}  // namespace quib
