/*
 * Fades a sprite in according to how far the view is wider than the room.
 */
#include "adventure/decor/RoomEdge.h"

#include <algorithm>

#include "adventure/house/House.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(RoomEdge)

void RoomEdge::OnLateFrame() {
    const House* house = House::Main();
    const Camera* camera = Camera::Main();
    auto* picture = Get<SpriteRenderer>();
    if (!house || !camera || !picture) return;
    // A view 20 wide on a room 18 wide leaves 1 unit on each side, and softness 1.5 makes that an
    // alpha of 0.67. A narrower view gives a negative value, clamped to 0.
    const float seenBeside = (camera->VisibleWidth() - house->CameraLimits().size.x) / 2;
    picture->color.a = std::clamp(seenBeside / softness, 0.0f, 1.0f);
}

}  // namespace quib
