#pragma once

#include <string>

#include "battle/grid/elements/MovingElement.h"

namespace quib {

/// A part of a boss with a cell of its own, such as a claw or a tentacle. It dies with him.
class BossPartElement : public MovingElement {
public:
    DamageResult ReceiveAttack(ElementAttack attack) override;
    /// Moves it through whatever is in the way.
    Routine MovePathUnchecked(std::vector<glm::ivec2> path) { return MoveAlongPath(std::move(path)); }

    std::string partName;  // his behaviour finds it by this name
    bool onlyDamagedByBoss = false;

private:
    BOOST_DESCRIBE_CLASS(BossPartElement, (MovingElement), (partName, onlyDamagedByBoss), (), ())
};

}  // namespace quib
