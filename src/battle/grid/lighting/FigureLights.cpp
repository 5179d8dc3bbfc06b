/*
 * Tints the figures of the current grid anew in each late frame. It first collects burning
 * elements and enabled lamps as sources, then mixes a colour for each corner of a figure's picture
 * from the level's light and the sources in reach. Figures that may show it also get a rim light
 * as strong as the fog at their place. Sources and figures are both placed in the local space of
 * the grid's object, so their distances can be compared.
 */
#include "battle/grid/lighting/FigureLights.h"

#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "battle/grid/buffs/FireBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/lighting/GridFog.h"
#include "battle/grid/lighting/LightModule.h"
#include "battle/grid/lighting/RimLight.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(FigureLights)

/// From a figure's feet to roughly its middle.
static constexpr glm::vec2 toMiddle{0, 0.8f};

static Color Mix(const Color& one, const Color& other, float part) {
    return {std::lerp(one.r, other.r, part), std::lerp(one.g, other.g, part),
            std::lerp(one.b, other.b, part)};
}

void FigureLights::OnLateFrame() {
    const auto* grid = Get<Grid>();
    // FindSources uses the grid without a test of its own, so this one has to come first.
    if (!grid || Battle().CurrentGrid() != grid || World::Current().IsRehearsal()) return;
    FindSources();
    for (const Ref<CellElement>& element : Battle().AllElements()) {
        const AnimationModule* animation = element->Animation();
        if (element->CurrentGrid() != grid || !animation || !animation->visualRoot) continue;
        auto* picture = animation->visualRoot->GetInChildren<SpriteRenderer>();
        if (!picture) continue;
        const glm::vec2 place(grid->Owner().transform.ToLocal(element->Owner().transform.WorldPosition()));
        Light(*picture, place);
        if (const auto* fog = Get<GridFog>())
            ShowRimLight(*picture, HasRimLight(*element) ? fog->DarknessAt(place) : 0);
    }
}

/// Whatever hides in the dark has no edge that would betray it.
bool FigureLights::HasRimLight(const CellElement& element) {
    return element.UIVisible() && element.Is(ElementKind::Player | ElementKind::PlayerGhost |
                                             ElementKind::Enemy | ElementKind::Boss);
}

void FigureLights::ShowRimLight(SpriteRenderer& picture, float darkness) const {
    auto* shown = picture.Get<RimLight>();
    // The component is added once a figure first stands in the dark. Later it stays and merely
    // becomes transparent.
    if (!shown && darkness <= 0) return;
    if (!shown) shown = &picture.Owner().Add<RimLight>();
    // Starts from the full colour each time; otherwise the factors of successive frames would
    // multiply up.
    shown->color = edge;
    shown->color.a *= darkness;
}

void FigureLights::FindSources() {
    sources.clear();
    const auto& grid = *Get<Grid>();
    const float now = World::Current().time.Now();
    for (const Ref<CellElement>& element : Battle().AllElements()) {
        if (element->CurrentGrid() != &grid) continue;
        const auto* shining = element->Get<LightModule>();
        // An element that burns and is a lamp counts as a lamp, with its colour and a steady
        // reach.
        const bool isLamp = shining && shining->IsEnabled();
        if (!FireBuff::Of(*element) && !isLamp) continue;
        const glm::vec2 place(grid.LocalPointForCell(*element->MainCell()));
        // Varies from 0.86 to 1, so a reach of 3 shrinks to 2.58 at times. The place shifts the
        // phase, which keeps fires in different columns out of step.
        const float flicker = 0.93f + 0.07f * std::sin(now * 9 + place.x * 5);
        sources.push_back({place + toMiddle, isLamp ? lamp : fire, isLamp ? lampReach : fireReach * flicker});
    }
}

void FigureLights::Light(SpriteRenderer& picture, glm::vec2 place) const {
    constexpr float side = 0.7071f;
    // In a mirrored picture the left corners are seen on the right, so the directions have to be
    // flipped for the light to come from the correct side.
    const bool isMirrored =
        picture.Owner().transform.ToWorld({1, 0, 0}).x < picture.Owner().transform.ToWorld({0, 0, 0}).x;
    std::array<Color, 4> corners;
    constexpr glm::vec2 ways[] = {{-side, -side}, {side, -side}, {side, side}, {-side, side}};
    for (int i = 0; i < 4; ++i) {
        const glm::vec2 way = ways[i] * glm::vec2(isMirrored ? -1 : 1, 1);
        // With the light from above, the upper corners get about 85% white and the lower ones 15%,
        // the rest being `shade`.
        Color& color = corners[i] = Mix(shade, {1, 1, 1}, 0.5f + 0.5f * glm::dot(way, from));
        for (const Source& source : sources) {
            const glm::vec2 off = source.place - place - toMiddle;
            const float distance = glm::length(off);
            if (distance >= source.reach) continue;
            // A figure's own fire is at almost no distance and has no direction, so it lights all
            // corners fully, and nothing is divided by zero. Otherwise a lamp directly to the
            // right gives the right corners 0.87 and the left ones 0.23. At distance 1 of a reach
            // of 4, three quarters of that remain.
            const float facing = distance < 0.1f ? 1 : 0.55f + 0.45f * glm::dot(way, off / distance);
            color = Mix(color, source.color, facing * (1 - distance / source.reach));
        }
    }
    picture.SetLight(corners);
}

}  // namespace quib
