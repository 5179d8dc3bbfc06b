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
    const glm::vec2 end = XY(target->HomeGrid().LocalPointForCell(*target)) + Randomize(targetScatter);
    arc = Arc(XY(Owner().transform.LocalPosition()), end, arcHeight);
}

void GridDropEffect::MoveTo(float share) {
    Transform& transform = Owner().transform;
    transform.SetLocalPosition(XY(arc.Evaluate(share), transform.LocalPosition().z));
}

void GridDropEffect::Arrive() {
    if (dropAtEnd) target->AddElement(target->HomeGrid().InstantiateElement(*dropAtEnd, target->coords));
}

}  // namespace quib
