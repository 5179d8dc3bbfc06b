#include "battle/hud/markers/HeadRoom.h"

#include <algorithm>
#include <array>
#include <cmath>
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
    float room = 0;
    if (!isTaken)
        for (const Object* other : Owner().Parent()->Children())
            if (const auto* lower = other->Get<HeadRoom>(); lower && lower != this) room += lower->Taken();
    const glm::vec3 place = Owner().transform.LocalPosition();
    const float height = top + gap + room, aside = Aside(height);
    constexpr float seconds = 0.08f;
    const float step = std::min(1.0f, World::Current().time.Delta(Clock::Unscaled) / seconds);
    const float x = std::abs(aside - place.x) < 0.01f ? aside : place.x + (aside - place.x) * step;
    if (place.y != height || place.x != x) Owner().transform.SetLocalPosition({x, height, place.z});
    if (thread) TieToHead({x, height});
}

/// The middle of a figure may be lower than its leaf or slingshot.
float HeadRoom::Crown() const {
    const SpriteRenderer* picture = PictureOf(*element);
    constexpr float step = 0.05f, within = 0.1f;
    float height = top;
    while (height > 0 && picture && !IsSeenAt(*picture, element->Owner().transform.ToWorld({0, height, 0})))
        height -= step;
    return height > 0 ? height - within : top;
}

void HeadRoom::TieToHead(glm::vec2 place) const {
    constexpr float enough = 0.25f;
    const auto* row = Get<UIAboveHead>();
    const bool isAside = std::abs(place.x) > enough && row && row->Width() > 0;
    thread->SetActive(isAside);
    if (!isAside) return;
    const glm::vec2 way = glm::vec2(0, Crown()) - place;
    thread->transform.SetLocalAngle(glm::degrees(std::atan2(way.y, way.x)));
    thread->transform.SetLocalScale({glm::length(way) / Owner().transform.LocalScale().x, 1, 1});
}

/// Heroes' faces matter most: you have to find them, and to see where they look.
float HeadRoom::Aside(float height) const {
    const auto* row = Get<UIAboveHead>();
    const GridBattle* battle = GridBattle::Main();
    const bool isPlanning = battle && battle->CurrentPhase() == Phase::PlayerPlanification;
    if (!row || row->Width() <= 0 || !isPlanning || !element->MainCell()) return 0;
    const Grid& grid = *battle->CurrentGrid();
    const glm::vec3 own = grid.LocalPointForCell(*element->MainCell());
    constexpr float rowHeight = 0.7f, faceWidth = 0.9f;
    constexpr std::array places{0.0f, -0.5f, 0.5f, -1.0f, 1.0f};
    std::array<float, places.size()> costs{};
    for (size_t i = 0; i < places.size(); ++i)
        costs[i] = 0.3f * std::abs(places[i]);
    const float width = row->Width() * Owner().transform.LocalScale().x;
    for (const Ref<CellElement>& other : battle->AllElements()) {
        const bool isHero = other->Is(ElementKind::Player | ElementKind::PlayerGhost);
        if (other == element || !other->MainCell() ||
            !(isHero || (other->Is(ElementKind::Enemy) && other->UIVisible())))
            continue;
        const glm::vec3 feet = grid.LocalPointForCell(*other->MainCell()) - own;
        if (std::abs(feet.x) > 3 || std::abs(feet.y) > 3) continue;
        const float size = ShapeOf(*other).Max().y;  // with hat and ears, which may be hidden
        const float shared = std::min(height + rowHeight / 2, feet.y + 0.7f * size) -
                             std::max(height - rowHeight / 2, feet.y + 0.3f * size);
        for (size_t i = 0; i < places.size() && shared > 0; ++i)
            costs[i] += (isHero ? 3.0f : 1.0f) * shared *
                        std::max(0.0f, (width + faceWidth) / 2 - std::abs(places[i] - feet.x));
    }
    return places[std::ranges::min_element(costs) - costs.begin()];
}

}  // namespace quib
