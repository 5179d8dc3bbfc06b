#pragma once

#include <vector>

#include "battle/grid/LevelPart.h"

namespace quib {

class MovingElement;

/// The elements that get an icon at the edge of the screen while they are beyond it. Elements on the grid
/// with an `outScreenIcon` are registered automatically; others can register themselves.
class OutScreenTargets : public LevelPart {
public:
    static OutScreenTargets& Current() { return World::Current().Part<OutScreenTargets>(); }

    void RegisterTarget(MovingElement& target);
    void RemoveTarget(MovingElement& target);
    /// In order of registration. May contain destroyed elements.
    const std::vector<Ref<MovingElement>>& Targets() const { return targets; }

protected:
    void ResetLevelState() override { targets.clear(); }

private:
    std::vector<Ref<MovingElement>> targets;
};

}  // namespace quib
