/*
 * Marks the selected control by drawing its graphic many times in the colour of a ring, each copy
 * shifted outwards in another direction, so that the copies stick out as a rim. The rings are
 * drawn in their order, so a later, narrower one lies on top of a wider one.
 */
#include "engine/ui/SelectionRim.h"

#include <cmath>
#include <numbers>

#include "engine/basics/Time.h"
#include "engine/drawing/DrawList.h"
#include "engine/objects/Object.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"

namespace engine {

SelectionRim::SelectionRim() {
    shape.shader = "rim";
}

const UiGraphic* SelectionRim::Marked() const {
    const Object* selected = World::Current().Part<EventSystem>().Selected();
    const auto* control = selected ? selected->Get<Selectable>() : nullptr;
    return control && control->IsInteractable() ? control->Graphic() : nullptr;
}

/// The rim grows and shrinks a little: what moves is noticed first.
float SelectionRim::Breath() const {
    constexpr double seconds = 1.2;
    const double now = World::Current().time.Exact(Clock::Unscaled);
    // Swings between 0.85 and 1.15. After 0.3 seconds the sine is 1, and a ring of width 10 is
    // drawn 11.5 wide.
    return 1 + 0.15f * float(std::sin(now / seconds * 2 * std::numbers::pi));
}

Rect SelectionRim::Around(const Rect& bounds, float unit) const {
    // Relies on the first ring being the widest.
    const float width = rings.empty() ? 0 : rings.front().width * unit;
    return {bounds.min - width, bounds.size + 2 * width};
}

/// Draws the picture in one colour, shifted a little in all directions.
void SelectionRim::Draw(UiGraphic& graphic, DrawList& list, UiGraphic::Paint paint, float unit) const {
    constexpr int directions = 24;
    const Material* before = list.SetDefaultMaterial(&shape);
    // Kept before the loop overwrites the tint, so that the rim fades along with its graphic.
    const float alpha = paint.tint.a;
    for (const Ring& ring : rings) {
        paint.tint = ring.color;
        paint.tint.a *= alpha;
        const float width = ring.width * unit * Breath();
        for (int i = 0; i < directions; ++i) {
            const float angle = 2 * std::numbers::pi_v<float> * float(i) / directions;
            paint.shift = width * glm::vec2(std::cos(angle), std::sin(angle));
            graphic.Draw(list, paint);
        }
    }
    // The material is set on the shared list, so without this later drawing would use the rim's
    // shader, too.
    list.SetDefaultMaterial(before);
}

}  // namespace engine
