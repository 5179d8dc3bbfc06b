#include "battle/grid/lighting/RimLight.h"

#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(RimLight)

namespace {

/// Shared, so that all edges are drawn in one batch.
struct EdgeMaterial : WorldPart {
    EdgeMaterial() { edge.shader = wideEdge.shader = "edge"; }

    Material edge, wideEdge;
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
    if (seen.a <= 0 || !picture || !picture->IsActiveAndEnabled() || picture->color.a <= 0) return;
    auto& materials = World::Current().Part<EdgeMaterial>();
    Material& edge = isWide ? materials.wideEdge : materials.edge;
    edge.SetFloat("width", (isWide ? 0.1f : 0.07f) * list.PixelsPerUnit());  // the numbers are units
    seen.a *= picture->color.a * picture->opacity;
    picture->DrawAgain(list, edge, seen);
}

}  // namespace quib
