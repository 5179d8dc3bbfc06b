/*
 * Keeps the orientation of a wall, shows it, and computes how a flying hero is deflected.
 */
#include "battle/elements/props/ReboundWallElement.h"

#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ReboundWallElement)

const AnimationPair& ReboundWallElement::Idle() const {
    return orientation == Orientation::Horizontal ? horizontalIdle : verticalIdle;
}

void ReboundWallElement::OnAddedToGrid() {
    CellElement::OnAddedToGrid();
    // Starts over from the configured orientation, without a turning animation.
    orientation = startOrientation;
    if (Animation()) Animation()->ChangeIdle(Idle());
}

void ReboundWallElement::SetCurrentOrientation(Orientation value) {
    if (std::exchange(orientation, value) == value || !Animation()) return;
    Animation()->PlayAnimation(value == Orientation::Horizontal ? turnHorizontal : turnVertical);
    Animation()->ChangeIdle(Idle());
}

void ReboundWallElement::Receive(TriggerSignal& signal) {
    // A pulse makes a vertical wall horizontal and the other way round.
    const bool isHorizontal = signal.stateless ? orientation == Orientation::Vertical : signal.value;
    SetCurrentOrientation(isHorizontal ? Orientation::Horizontal : Orientation::Vertical);
}

glm::ivec2 ReboundWallElement::Rebound(glm::ivec2 direction) const {
    // Swapping the axes gives the right angle: (1, 0) becomes (0, 1) on a horizontal wall and (0,
    // -1) on a vertical one.
    const glm::ivec2 turned(direction.y, direction.x);
    return orientation == Orientation::Horizontal ? turned : -turned;
}

}  // namespace quib
