#include "battle/grid/elements/MovingElement.h"

#include <cstdlib>

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(MovingElement)

void MovingElement::OnEnabled() {
    SetDirection(initialDirection);
    CellElement::OnEnabled();
}

void MovingElement::SetDirection(glm::ivec2 value) {
    Check(std::abs(value.x) + std::abs(value.y) == 1, "{0} can't look in the direction ({1}, {2})",
          Owner().Name(), value.x, value.y);
    if (value == direction) return;
    direction = value;
    OnDirectionChanged(*this, value);
}

void MovingElement::SetIsVisible(bool value) {
    if (value == isVisible) return;
    isVisible = value;
    if (IsGhostOrSelfVisible() != wasGhostOrSelfVisible) {
        wasGhostOrSelfVisible = !wasGhostOrSelfVisible;
        OnGhostOrSelfVisibilityChanged(*this);
    }
    OnVisibilityChanged(*this);
}

bool MovingElement::IsGhostOrSelfVisible() const {
    const MovingElement* ghost = Ghost();
    return ghost && ghost->MainCell() ? ghost->isVisible : isVisible;
}

}  // namespace quib
