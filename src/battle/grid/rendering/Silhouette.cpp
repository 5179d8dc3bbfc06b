#include "battle/grid/rendering/Silhouette.h"

#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(Silhouette)

namespace {

/// Shared by all, so that they are drawn at once.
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

void Silhouette::Draw(DrawList& list) {
    const auto* picture = Get<SpriteRenderer>();
    if (!picture || !picture->IsActiveAndEnabled() || picture->color.a <= 0) return;
    const auto& materials = World::Current().Part<SilhouetteMaterials>();
    const DrawOrder own = list.Order();
    // The last order of its cell: no blow or flame there hides it.
    list.SetOrder({.layer = own.layer, .order = own.order + 2});
    picture->DrawAgain(list, materials.watched, {1, 1, 1, weight});
    // In front of the field, but below the darkness and what flies over it. One after the other, for each
    // leaves nothing covered where it was: two that stand behind the same wall don't shine through each
    // other. The weightiest come first, and then the nearest.
    constexpr int first = -100000, weights = 50000;
    DrawOrder front{.layer = int(GridSorting::Foreground),
                    .order = first + int(float(weights) * (1 - weight)) - 2 * own.order};
    list.SetOrder(front);
    picture->DrawAgain(list, materials.shape, {1, 1, 1, weight * color.a * picture->color.a});
    ++front.order;
    list.SetOrder(front);
    picture->DrawAgain(list, materials.paint, {color.r, color.g, color.b, 1});
    list.SetOrder(own);
}

}  // namespace quib
