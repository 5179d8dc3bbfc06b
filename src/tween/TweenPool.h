#pragma once

#include <deque>

#include "core/Engine.h"
#include "engine/references/BlockMemory.h"

namespace quib {

class RunningTween;
class TweenOptions;

/// Keeps tweens and the options of groups when nobody holds them any more, for those that come next.
class TweenPool : public BlockMemory {
public:
    TweenPool() = default;
    TweenPool(const TweenPool&) = delete;
    ~TweenPool();

    void Hold() { ++holders; }
    void Release() {
        if (--holders == 0) delete this;
    }

    /// One that has been reset, or a new one.
    RunningTween& GetTween();
    TweenOptions& GetGroup();
    void Return(RunningTween& tween) { tweens.push_back(&tween); }
    void Return(TweenOptions& group) { groups.push_back(&group); }

private:
    // The first to come are the first to go, so that neighbours stay neighbours in memory.
    std::deque<RunningTween*> tweens;
    std::deque<TweenOptions*> groups;
    int holders = 0;
};

}  // namespace quib
