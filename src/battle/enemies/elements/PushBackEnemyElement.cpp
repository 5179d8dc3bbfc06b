/*
 * Answers a push with a push of its own, chosen by the weight of the pushed element; an empty
 * config means no answer.
 */
#include "battle/enemies/elements/PushBackEnemyElement.h"

#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(PushBackEnemyElement)

PushConfig PushBackEnemyElement::ReflectPush(MovingElement& pushed, CellElement& pusher, const PushConfig&) {
    const PushConfig* answer = ElementPushing::FindPushConfig(pushBack, pushed.weight);
    if (!answer || !pushed.MainCell() || (onlyFromPlayer && !pusher.Is(ElementKind::Player))) return {};
    // The pushed element must be on the side that this monster faces.
    if (GridTraversal::DirectionTo(*this, pushed.MainCell()->coords, Direction()) != Direction()) return {};
    if (Animation()) Animation()->PlayAnimation(pushBackAnimation);
    return *answer;
}

}  // namespace quib
