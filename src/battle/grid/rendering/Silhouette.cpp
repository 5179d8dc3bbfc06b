#include "battle/grid/rendering/Silhouette.h"

#include <algorithm>
#include <vector>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/rendering/FigureShape.h"
#include "battle/grid/rendering/SeeThrough.h"
#include "battle/grid/rendering/WallLook.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(Silhouette)

namespace {

constexpr float enough = 0.25f;  // a figure gets a silhouette once this share of it is hidden

/// Shared by all silhouettes, so that they are drawn in one batch.
struct SilhouetteMaterials : WorldPart {
    SilhouetteMaterials() {
        watched.shader = "silhouette-watched";
        shape.shader = "silhouette-shape";
        shape.SetFloat("rim", 4);
        shape.SetFloat("filling", 0.6f);
        paint.shader = "silhouette";
    }

    Material watched, shape, paint;
};

}  // namespace

/// Looks for what hides the figure. Objects become see-through; `hidden` is the share covered by the rest.
void Silhouette::Look(const CellElement& element) {
    hidden = 0;
    const SpriteRenderer* own = SpriteRendererOf(element);
    const Grid* grid = element.CurrentGrid();
    if (!grid || !own || !own->sprite) return;
    constexpr float reach = 4;  // nobody is taller or wider
    constexpr ElementKind figures =
        ElementKind::Player | ElementKind::PlayerGhost | ElementKind::Enemy | ElementKind::Boss;
    struct Hiding {
        SpriteRenderer* picture;
        bool isThing;
        int places = 0;
    };
    const glm::vec3 feet = grid->LocalPointForCell(*element.MainCell());
    std::vector<Hiding> inFront;
    for (const Ref<CellElement>& other : Battle().AllElements()) {
        if (other->CurrentGrid() != grid || other == &element) continue;
        const glm::vec3 off = grid->LocalPointForCell(*other->MainCell()) - feet;
        if (off.y > -0.1f || off.y < -reach || std::abs(off.x) > reach) continue;
        SpriteRenderer* picture = SpriteRendererOf(*other);
        const auto* shape = picture ? picture->Owner().Get<Silhouette>() : nullptr;
        if (picture && !(shape && shape->weight >= weight))
            inFront.push_back({picture, !other->Is(figures) && !other->Get<WallLook>()});
    }
    if (inFront.empty()) return;
    constexpr int across = 8, up = 10;
    const Rect area = own->Area();
    int all = 0, behindThings = 0, behindOthers = 0;
    for (int i = 0; i < across * up; ++i) {
        const glm::vec2 part((i % across + 0.5f) / across, (i / across + 0.5f) / up);
        const glm::vec3 place = own->Owner().transform.ToWorld({area.min + part * area.size, 0});
        if (!CoversPoint(*own, place)) continue;
        ++all;
        bool isBehindThing = false, isBehindOther = false;
        for (Hiding& one : inFront) {
            if (!CoversPoint(*one.picture, place)) continue;
            ++one.places;
            (one.isThing ? isBehindThing : isBehindOther) = true;
        }
        behindThings += isBehindThing;
        behindOthers += isBehindOther;
    }
    if (all == 0) return;
    hidden = float(behindOthers) / float(all);
    if (float(behindThings) < enough * float(all)) return;
    for (const Hiding& one : inFront)
        if (one.isThing && one.places * 10 >= all) SeeThrough::Begin(*one.picture);
}

/// This is slow, so each figure only looks once every few frames.
void Silhouette::OnLateFrame() {
    constexpr uint32_t frames = 12;
    const World& world = World::Current();
    const auto* element = Owner().GetInParents<CellElement>();
    if (!element || !element->MainCell() || world.IsRehearsal()) return;
    const glm::ivec2 place = element->MainCell()->coords;
    if ((world.time.Frame() + uint32_t(place.x * 5 + place.y)) % frames == 0) Look(*element);
}

void Silhouette::Draw(DrawList& list) {
    const auto* picture = Get<SpriteRenderer>();
    if (hidden < enough || !picture || !picture->IsActiveAndEnabled() || picture->color.a <= 0) return;
    const auto& materials = World::Current().Part<SilhouetteMaterials>();
    const DrawOrder own = list.Order();
    // The last order of its cell, so that no blow, flame or figure in the same cell hides it.
    list.SetOrder({.layer = std::max(own.layer, int(GridSorting::Default)), .order = own.order + 2});
    picture->DrawAgain(list, materials.watched, {1, 1, 1, weight});
    // In front of the field, but below the darkness and whatever flies over the field. Drawn one by one, the
    // heaviest first, then the nearest: each clears the coverage in its place, so that two figures behind the
    // same wall don't shine through each other.
    constexpr int first = -100000, weights = 50000;
    DrawOrder front{.layer = int(GridSorting::Foreground),
                    .order = first + int(float(weights) * (1 - weight)) - 2 * own.order};
    list.SetOrder(front);
    const float seen = color.a * picture->color.a * picture->opacity;
    picture->DrawAgain(list, materials.shape, {1, 1, 1, weight * seen});
    ++front.order;
    list.SetOrder(front);
    const Color& tint = picture->color;
    picture->DrawAgain(list, materials.paint, {color.r * tint.r, color.g * tint.g, color.b * tint.b, 1});
    list.SetOrder(own);
}

}  // namespace quib
