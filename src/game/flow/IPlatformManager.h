#pragma once

#include <memory>

#include "core/Engine.h"
#include "game/platform/PlatformTask.h"

namespace quib {

/// What a platform wants to have done as long as the game runs, such as following who plays on a console.
class IPlatformManager {
public:
    virtual std::shared_ptr<PlatformTask> Load() = 0;
    /// The game ends, or goes back to its start.
    virtual void Cleanup() = 0;
    /// A part of each frame.
    virtual void Update() = 0;

protected:
    ~IPlatformManager() = default;
};

}  // namespace quib
