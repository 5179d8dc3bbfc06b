#include "battle/hud/markers/HeadRoom.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/rendering/FigureShape.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(HeadRoom)

void HeadRoom::OnFirstFrame() {
    element = Owner().GetInParents<CellElement>();
    if (!element) return SetEnabled(false);
    const Rect shape = ShapeOf(*element);
    top = shape.size.y > 0 ? shape.Max().y : Owner().transform.LocalPosition().y;
    OnLateFrame();
}

void HeadRoom::OnLateFrame() {
    if (!element->MainCell()) return;
    const glm::vec3 place = Owner().transform.LocalPosition();
    const glm::vec2 wanted = IsBar() ? PlaceOfBar() : PlaceOfSigns(), now = place;
    constexpr float seconds = 0.08f, near = 0.01f;
    const float step = std::min(1.0f, World::Current().time.Delta(Clock::Unscaled) / seconds);
    const glm::vec2 next = glm::distance(wanted, now) < near ? wanted : glm::mix(now, wanted, step);
    if (next != now) Owner().transform.SetLocalPosition({next, place.z});
    if (thread) TieToHead(next);
}

/// The width of the row of signs.
float HeadRoom::Width() const {
    const auto* row = Get<UIAboveHead>();
    return row ? row->Width() * Owner().transform.LocalScale().x : 0;
}

/// All visible bars and rows of signs in the cell, in a fixed order.
PooledList<const HeadRoom*> HeadRoom::ShownInCell() const {
    PooledList<const HeadRoom*> shown;
    for (const Ref<CellElement>& one : element->MainCell()->Elements())
        for (const Object* child : one->Owner().Children())
            if (const auto* room = child->Get<HeadRoom>(); room && room->element)
                if (room->IsBar() ? room->isTaken->IsActive() : room->Width() > 0) shown.push_back(room);
    return shown;
}

glm::vec2 HeadRoom::PlaceOfBar() const {
    float highest = top, below = 0;
    bool isBelow = true;
    for (const HeadRoom* other : ShownInCell()) {
        if (other == this) isBelow = false;
        if (!other->IsBar()) continue;
        highest = std::max(highest, other->top);
        if (isBelow) below += other->height;
    }
    return {0, highest + gap + below};
}

glm::vec2 HeadRoom::PlaceOfSigns() const {
    constexpr float between = 0.08f;
    float highest = top, bars = 0, width = -between, left = 0;
    const HeadRoom* first = nullptr;
    for (const HeadRoom* other : ShownInCell()) {
        highest = std::max(highest, other->top);
        if (other->IsBar()) {
            bars += other->height;
            continue;
        }
        if (!first) first = other;
        width += between;
        if (other == this) left = width;
        width += other->Width();
    }
    const float height = highest + (first ? first->gap : gap) + bars;
    if (Width() <= 0) return {0, height};
    return first->FindPlace(height, width) + glm::vec2(left + (Width() - width) / 2, 0);
}

/// The top of the figure at its middle, which may be lower than its leaf or slingshot.
float HeadRoom::Crown() const {
    const SpriteRenderer* picture = PictureOf(*element);
    constexpr float step = 0.05f, within = 0.1f;
    float height = top;
    while (height > 0 && picture && !IsSeenAt(*picture, element->Owner().transform.ToWorld({0, height, 0})))
        height -= step;
    return height > 0 ? height - within : top;
}

void HeadRoom::TieToHead(glm::vec2 place) const {
    constexpr float enough = 0.1f;
    const bool isAside = Width() > 0 && std::abs(place.x) > Width() / 2 + enough;
    thread->SetActive(isAside);
    if (!isAside) return;
    const glm::vec2 way = glm::vec2(0, Crown()) - place;
    thread->transform.SetLocalAngle(glm::degrees(std::atan2(way.y, way.x)));
    thread->transform.SetLocalScale({glm::length(way) / Owner().transform.LocalScale().x, 1, 1});
}

/// How much of other figures' faces the row would hide at this place. Heroes' faces count more: the player
/// has to find them, and to see where they look.
float HeadRoom::HiddenAt(glm::vec2 place, float width) const {
    const GridBattle& battle = Battle();
    const Grid& grid = *battle.CurrentGrid();
    const glm::vec3 own = grid.LocalPointForCell(*element->MainCell());
    constexpr float rowHeight = 0.7f, faceWidth = 0.9f, farthest = 3;
    float hidden = 0;
    for (const Ref<CellElement>& other : battle.AllElements()) {
        const bool isHero = other->Is(ElementKind::Player | ElementKind::PlayerGhost);
        if (!other->MainCell() || other->MainCell() == element->MainCell() ||
            !(isHero || (other->Is(ElementKind::Enemy) && other->UIVisible())))
            continue;
        const glm::vec3 feet = grid.LocalPointForCell(*other->MainCell()) - own;
        if (std::abs(feet.x) > farthest || std::abs(feet.y) > farthest) continue;
        const float size = ShapeOf(*other).Max().y;  // with hat and ears, which may be hidden
        const float high = std::min(place.y + rowHeight / 2, feet.y + 0.7f * size) -
                           std::max(place.y - rowHeight / 2, feet.y + 0.3f * size);
        const float wide = (width + faceWidth) / 2 - std::abs(place.x - feet.x);
        if (high > 0 && wide > 0) hidden += (isHero ? 3.0f : 1.0f) * high * wide;
    }
    return hidden;
}

/// Above the head, or a little to the side. In a crowd, a monster wears its signs on its belly, so that you
/// see whose they are, and who stands behind.
glm::vec2 HeadRoom::FindPlace(float height, float width) const {
    const GridBattle* battle = GridBattle::Main();
    const bool isPlanning = battle && battle->CurrentPhase() == Phase::PlayerPlanification;
    const glm::vec2 usual(0, height);
    if (!isPlanning) return usual;
    constexpr float perStep = 0.3f, onBelly = 0.2f;
    glm::vec2 best = usual;
    float least = HiddenAt(usual, width);
    const auto consider = [&](glm::vec2 place, float cost) {
        if (least <= cost) return;
        cost += HiddenAt(place, width);
        if (cost >= least) return;
        least = cost;
        best = place;
    };
    for (const float aside : {-0.5f, 0.5f, -1.0f, 1.0f})
        consider({aside, height}, perStep * std::abs(aside));
    if (element->Is(ElementKind::Enemy) && !element->Is(ElementKind::Boss))
        consider({0, 0.4f * top}, onBelly);
    return best;
}

}  // namespace quib
