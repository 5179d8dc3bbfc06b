#include "battle/grid/lighting/RimLight.h"

#include <map>

#include "battle/grid/lighting/EdgePicture.h"
#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(RimLight)

namespace {

/// The edges of all figures that had one, in each of their poses.
struct EdgesOfFigures : WorldPart {
    struct Edge {
        Ref<const Sprite> figure;
        std::unique_ptr<Sprite> sprite;
    };

    /// The width is in units.
    const Sprite& Of(const Sprite& figure, float width) {
        const std::pair key(figure.Id().Key(), width);
        if (const auto known = all.find(key); known != all.end()) return *known->second.sprite;
        std::erase_if(all, [](const auto& entry) { return !entry.second.figure; });
        auto sprite = std::make_unique<Sprite>(std::make_shared<EdgePicture>(figure.Source(), width));
        return *all.emplace(key, Edge{&figure, std::move(sprite)}).first->second.sprite;
    }

    std::map<std::pair<uint64_t, float>, Edge> all;
    Material plain;  // whatever material the figure's group has
};

}  // namespace

void RimLight::ShowAlways(SpriteRenderer& picture, const Color& color) {
    auto* shown = picture.Get<RimLight>();
    if (!shown && color.a <= 0) return;
    if (!shown) shown = &picture.Owner().Add<RimLight>();
    shown->always = color;
}

void RimLight::Draw(DrawList& list) {
    const auto* picture = Get<SpriteRenderer>();
    const bool isWide = always.a > 0;
    Color seen = isWide ? always : color;
    if (seen.a <= 0 || !picture || !picture->IsActiveAndEnabled() || !picture->sprite) return;
    seen.a *= picture->color.a * picture->opacity;
    if (seen.a <= 0) return;

    auto& edges = World::Current().Part<EdgesOfFigures>();
    const Sprite& edge = edges.Of(*picture->sprite, isWide ? 0.1f : 0.07f);
    list.AdvanceSequence();  // above the figure
    // Shows the last pose's edge until the next one is ready, or it would flicker.
    if (picture->DrawInstead(list, edge, edges.plain, seen))
        lastEdge = &edge;
    else if (lastEdge)
        picture->DrawInstead(list, *lastEdge, edges.plain, seen);
}

}  // namespace quib
