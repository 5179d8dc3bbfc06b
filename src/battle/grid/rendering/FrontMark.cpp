/*
 * Mirrors a mark through the signs of its scale, once when enabled and then at each turn of the
 * MovingElement above it.
 */
#include "battle/grid/rendering/FrontMark.h"

#include "battle/grid/elements/MovingElement.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(FrontMark)

void FrontMark::OnEnabled() {
    auto* element = Owner().GetInParents<MovingElement>();
    if (!element) return SetEnabled(false);
    WhileEnabled(element->OnDirectionChanged, &FrontMark::Turn);
    Turn(*element, element->Direction());
}

void FrontMark::Turn(MovingElement&, glm::ivec2 direction) {
    // Direction (1, 0) gives 1 and 1, so nothing is mirrored; (0, 1) gives 1 and -1, which flips
    // y.
    const bool isRight = direction.x + direction.y > 0, isLow = direction.x - direction.y > 0;
    Owner().transform.SetLocalScale({isRight ? 1 : -1, isLow ? 1 : -1, 1});
}

}  // namespace quib
