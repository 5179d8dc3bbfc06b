#include "battle/hud/markers/HeadRoom.h"

#include "battle/grid/field/CellElement.h"
#include "battle/grid/rendering/FigureShape.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(HeadRoom)

void HeadRoom::OnFirstFrame() {
    const auto* element = Owner().GetInParents<CellElement>();
    if (!element) return SetEnabled(false);
    const Rect shape = ShapeOf(*element);
    top = shape.size.y > 0 ? shape.Max().y : Owner().transform.LocalPosition().y;
    OnLateFrame();
}

void HeadRoom::OnLateFrame() {
    float room = 0;
    if (!isTaken)
        for (const Object* other : Owner().Parent()->Children())
            if (const auto* lower = other->Get<HeadRoom>(); lower && lower != this) room += lower->Taken();
    const glm::vec3 place = Owner().transform.LocalPosition();
    const float height = top + gap + room;
    if (place.y != height) Owner().transform.SetLocalPosition({place.x, height, place.z});
}

}  // namespace quib
