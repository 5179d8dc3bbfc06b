#pragma once

#include <algorithm>

namespace engine {

/// Says how long to wait for the next frame, so that frames don't come faster than they should.
class FramePace {
public:
    /// Frames may be early by `slack` in all, to make up for late ones. Longer delays are forgotten.
    double SecondsUntilNext(double now, double frameSeconds, double slack = 0) {
        next = std::max(next + frameSeconds, now - slack);
        return std::max(0.0, next - now);
    }

private:
    double next = 0;
};

}  // namespace engine
