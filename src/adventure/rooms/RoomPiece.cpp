#include "adventure/rooms/RoomPiece.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"
#include "engine/physics/ShapeColliders.h"

namespace quib {

REGISTER_COMPONENT(RoomPiece)

void RoomPiece::OnCreated() {
    if (!states.empty()) SetState(states.front().name);
}

bool RoomPiece::SetState(std::string_view name) {
    const auto state = std::ranges::find(states, name, &State::name);
    if (state == states.end()) return false;
    current = state->name;
    if (auto* renderer = Get<SpriteRenderer>()) Show(*renderer, state->picture);
    if (auto* collider = Get<PictureCollider>()) collider->Reshape();
    return true;
}

void RoomPiece::Show(SpriteRenderer& renderer, const Ref<Sprite>& picture) const {
    renderer.sprite = picture;
    if (!foot || !picture) return;
    const glm::vec2 size = picture->Size(), corner = picture->Corner();
    const glm::vec2 lowerLeft(corner.x - foot->x, foot->y - corner.y - size.y);
    renderer.offset = lowerLeft + picture->Pivot() * size;
}

}  // namespace quib
