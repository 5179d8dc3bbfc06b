#include "spare/ui/ImportantAreaFitter.h"

#include <algorithm>

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ImportantAreaFitter)

void ImportantAreaFitter::UpdateRect() {
    if (!container || !important) return;
    const Rect room = Area().LocalRect();
    UiRect& part = UiRect::Of(*important);
    Transform& place = container->transform;
    place.SetLocalScale(glm::vec3(1));
    const glm::vec2 size = part.BoundsIn(Owner().transform).size;
    if (!(size.x > 0 && size.y > 0)) return;
    place.SetLocalScale(glm::vec3(std::min(room.size.x / size.x, room.size.y / size.y)));
    const glm::vec2 way = room.Center() - part.BoundsIn(Owner().transform).Center();
    const glm::vec3 middle = place.WorldPosition();
    place.SetWorldPosition(middle + Owner().transform.ToWorld({way, 0}) - Owner().transform.WorldPosition());
}

}  // namespace quib
