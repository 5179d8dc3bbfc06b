#include "battle/hud/markers/HeadRoom.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(HeadRoom)

void HeadRoom::OnFirstFrame() {
    element = Owner().GetInParents<CellElement>();
    if (!element) return SetEnabled(false);
    fullSize = Owner().transform.LocalScale().x;
    head = FindHead();
    OnLateFrame();
}

/// The top of the resting figure's head, which may be lower than its leaf or slingshot. The figure may still
/// be hidden, or growing.
glm::vec2 HeadRoom::FindHead() const {
    const AnimationModule* animation = element->Animation();
    const Object* root = animation ? animation->visualRoot.Get() : nullptr;
    const Sprite* picture = root ? animation->IdleSprite() : nullptr;
    if (!picture) return glm::vec2(Owner().transform.LocalPosition());
    const Rect& seen = picture->VisibleArea();
    constexpr float thick = 0.3f, step = 0.04f;  // nothing thinner is a head
    auto isHead = [&](float height) {
        constexpr glm::vec2 places[] = {{0, 0}, {-thick, -thick}, {0, -thick}, {thick, -thick}};
        return std::ranges::all_of(places, [&](glm::vec2 place) {
            return picture->IsOpaqueAt(picture->Pivot() + (place + glm::vec2(0, height)) / picture->Size());
        });
    };
    float height = seen.Max().y;
    while (height > 0 && !isHead(height))
        height -= step;
    if (height < 0.4f * seen.Max().y) height = seen.Max().y;  // a thin thing, such as a candle
    return glm::vec2(root->transform.LocalPosition()) + glm::vec2(0, animation->BaseScale().y * height);
}

void HeadRoom::OnLateFrame() {
    if (!element->MainCell()) return;
    Transform& transform = Owner().transform;
    const glm::vec3 place = transform.LocalPosition(), now(place.x, place.y, transform.LocalScale().x);
    const glm::vec3 wanted = IsBar() ? PlaceOfBar() : PlaceOfSigns();
    if (wanted == now) return;
    constexpr float seconds = 0.08f, near = 0.01f;
    const float step = std::min(1.0f, World::Current().time.Delta(Clock::Unscaled) / seconds);
    const glm::vec3 next = glm::distance(wanted, now) < near ? wanted : glm::mix(now, wanted, step);
    transform.SetLocalPosition({next.x, next.y, place.z});
    transform.SetLocalScale({next.z, next.z, 1});
}

/// The width of the row of signs if it has enough room.
float HeadRoom::Width() const {
    const auto* row = Get<UIAboveHead>();
    return row ? row->Width() * fullSize : 0;
}

/// All visible bars and rows of signs in the cell, in a fixed order.
PooledList<const HeadRoom*> HeadRoom::ShownInCell() const {
    PooledList<const HeadRoom*> shown;
    for (const Ref<CellElement>& one : element->MainCell()->Elements())
        for (const Object* child : one->Owner().Children())
            if (const auto* room = child->Get<HeadRoom>(); room && room->element)
                if (room->IsBar() ? room->barObject->IsActive() : room->Width() > 0) shown.push_back(room);
    return shown;
}

// The scale is in z.

glm::vec3 HeadRoom::PlaceOfBar() const {
    float highest = head.y, below = 0;
    bool isBelow = true;
    for (const HeadRoom* other : ShownInCell()) {
        if (other == this) isBelow = false;
        if (!other->IsBar()) continue;
        highest = std::max(highest, other->head.y);
        if (isBelow) below += other->height;
    }
    return {head.x, highest + gap + below, fullSize};
}

glm::vec3 HeadRoom::PlaceOfSigns() const {
    constexpr float between = 0.08f;
    constexpr float column = 1.15f;  // half a cell, less a margin for pictures that are wider than their sign
    float highest = head.y, bars = 0, width = -between, left = 0, above = gap;
    for (const HeadRoom* other : ShownInCell()) {
        highest = std::max(highest, other->head.y);
        if (other->IsBar()) {
            bars += other->height;
            continue;
        }
        if (width < 0) above = other->gap;  // the first one's, so that all are at the same height
        width += between;
        if (other == this) left = width;
        width += other->Width();
    }
    const bool isLarge = element->Is(ElementKind::Boss);
    const float size = isLarge || width <= column ? 1 : column / width;
    const float aside = Width() > 0 ? left + (Width() - width) / 2 : 0;
    return {head.x + aside * size, highest + bars + above * size, fullSize * size};
}

}  // namespace quib
