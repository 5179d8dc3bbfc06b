/*
 * Keeps a child rectangle inside the screen's safe area. Fit runs on enabling and again before
 * drawing: it gets the safe area in this object's own coordinates, cuts it to its own rectangle
 * and sets the child's offsets from what is left. The last result is kept, so an unchanged area
 * costs no new layout.
 */
#include "core/ui/SafeAreaRect.h"

#include <glm/common.hpp>

#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"

namespace quib {

REGISTER_COMPONENT(SafeAreaRect)

void SafeAreaRect::OnEnabled() {
    fitted = {};
    Fit();
    // By then the canvas has its size for this frame, whatever happened to the screen.
    WhileEnabled(World::Current().OnBeforeDraw, &SafeAreaRect::Fit);
}

void SafeAreaRect::Fit() {
    UiRect* child = Child();
    if (!child) return;
    const Rect area = SafeArea();
    // Without a visible canvas there is nothing to fit to, and the child keeps its offsets.
    if (area.size == glm::vec2(0)) return;
    const Rect own = Area().LocalRect();
    // Offsets count from the own corners: if the own rectangle spans 0 to 100 and the safe area 10
    // to 95, min is 10 and max is -5. A larger safe area gives 0.
    const glm::vec2 min = glm::max(area.min, own.min) - own.min;
    const glm::vec2 max = glm::min(area.Max(), own.Max()) - own.Max();
    if (fitted == Rect{min, max - min}) return;
    fitted = {min, max - min};
    child->SetOffsets(min, max);
    Changed();
}

UiRect* SafeAreaRect::Child() const {
    const auto& children = Owner().Children();
    if (!safeAreaChild) return children.empty() ? nullptr : children[0]->Get<UiRect>();
    // An assigned child counts only directly below this object, as its offsets are worked out from
    // this rectangle.
    return safeAreaChild->Owner().Parent() == &Owner() ? safeAreaChild.Get() : nullptr;
}

/// In the coordinates of its own rectangle. Empty if no canvas shows it.
Rect SafeAreaRect::SafeArea() {
    const auto* canvas = Owner().GetInParents<Canvas>();
    if (!canvas || !canvas->IsActiveAndEnabled()) return {};
    const Rect safe = World::Current().Part<Screen>().SafeArea();
    glm::vec2 min = safe.min, max = safe.Max();
    if (const Camera* camera = canvas->ViewingCamera()) {
        // A camera may cover only a part of the screen, so only the overlap counts.
        min = glm::max(min, camera->PixelRect().min);
        max = glm::min(max, camera->PixelRect().Max());
    }
    const Transform& transform = Owner().transform;
    min = transform.ToLocal(canvas->FromScreen(min));
    max = transform.ToLocal(canvas->FromScreen(max));
    return {min, max - min};
}

}  // namespace quib
