/*
 * Puts an element on another cell in one step, ending a walk that is still being animated.
 */
#include "battle/elements/Teleport.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "engine/drawing/TrailRenderer.h"
#include "tween/Animate.h"

namespace quib {

void Teleport(MovingElement& element, Cell& target) {
    Animate::Stop(element.Owner(), "localPosition");  // it may be walking
    element.Owner().transform.SetLocalPosition(target.HomeGrid().LocalPointForCell(target));
    target.AddElement(element);
    // Has to follow the move: clearing earlier would leave the jump itself to be drawn.
    for (TrailRenderer* trail : element.Owner().AllInChildren<TrailRenderer>())
        trail->Clear();
}

}  // namespace quib
