#pragma once

#include <vector>

#include "battle/grid/LevelPart.h"

namespace quib {

class MovingElement;

/// The elements that get an icon at the edge of the screen while they are beyond it. Those on the grid that
/// want one are there; others can add themselves.
class OutScreenTargets : public LevelPart {
public:
    static OutScreenTargets& Current() { return World::Current().Part<OutScreenTargets>(); }

    void RegisterTarget(MovingElement& target);
    void RemoveTarget(MovingElement& target);
    /// In the order in which they came. Some may have been destroyed.
    const std::vector<Ref<MovingElement>>& Targets() const { return targets; }

protected:
    void ForgetLevel() override { targets.clear(); }

private:
    std::vector<Ref<MovingElement>> targets;
};

}  // namespace quib
