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
    EdgeMaterial() { edge.shader = "edge"; }

    Material edge;
};

}  // namespace

void RimLight::Draw(DrawList& list) {
    const auto* picture = Get<SpriteRenderer>();
    if (color.a <= 0 || !picture || !picture->IsActiveAndEnabled() || picture->color.a <= 0) return;
    constexpr float width = 0.07f;  // in units
    Material& edge = World::Current().Part<EdgeMaterial>().edge;
    edge.SetFloat("width", width * list.PixelsPerUnit());
    Color seen = color;
    seen.a *= picture->color.a;
    picture->DrawAgain(list, edge, seen);
}

}  // namespace quib
