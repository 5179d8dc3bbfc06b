/*
 * Moves its object along an arc that is fixed at take-off, then adds an element to the target cell
 * if there is a template. DoEffect stores the target before Begin, because the steps of the flight
 * read it.
 */
#include "battle/grid/rendering/GridDropEffect.h"

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "core/math/Vectors.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(GridDropEffect)

void GridDropEffect::DoEffect(Cell& cell) {
    target = &cell;
    Begin(0);
}

void GridDropEffect::TakeOff() {
    const glm::vec2 start = XY(Owner().transform.LocalPosition());
    // Without a target the drop comes down around its own start.
    const glm::vec2 end = target ? XY(target->HomeGrid().LocalPointForCell(*target)) : start;
    arc = Arc(start, end + Randomize(targetScatter), arcHeight);
}

void GridDropEffect::MoveTo(float share) {
    Transform& transform = Owner().transform;
    transform.SetLocalPosition(XY(arc.Evaluate(share), transform.LocalPosition().z));
}

void GridDropEffect::Arrive() {
    if (dropAtEnd && target)
        target->AddElement(target->HomeGrid().InstantiateElement(*dropAtEnd, target->coords));
}

}  // namespace quib
