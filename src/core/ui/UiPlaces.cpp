/*
 * Converts UI rectangles to screen pixels or to another transform's coordinates, and scroll
 * distances to fractions of the hidden length, measuring content and viewport in the same
 * coordinates.
 */
#include "core/ui/UiPlaces.h"

#include <glm/common.hpp>
#include <stdexcept>

#include "engine/drawing/Camera.h"
#include "engine/log/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiRect.h"

namespace quib {

Rect GetScreenRect(UiRect& rect, const Camera* camera) {
    if (!camera) {
        const auto* canvas = rect.Owner().GetInParents<Canvas>();
        if (!canvas) {  // no Check, which would build the path in every frame
            LogError("GetScreenRect: RectTransform is not part of a Canvas: {0}", rect.Owner().Path());
            return {};
        }
        camera = canvas->ViewingCamera();
    }
    if (!camera) return rect.Bounds();  // canvases on the screen itself are measured in pixels
    const auto corners = rect.Corners();
    // In a rotated or tilted rectangle any corner can be the extreme one, so all are projected.
    // Starting from the first keeps the origin out of the result.
    glm::vec2 min = camera->WorldToScreen(corners[0]), max = min;
    for (const glm::vec3& corner : corners) {
        min = glm::min(min, camera->WorldToScreen(corner));
        max = glm::max(max, camera->WorldToScreen(corner));
    }
    return {min, max - min};
}

Rect TransformBoundsTo(UiRect* source, const Transform& target) {
    return source ? source->BoundsIn(target) : Rect();
}

float NormalizeScrollDistance(ScrollView& view, int axis, float distance) {
    if (axis != 0 && axis != 1) throw std::out_of_range("NormalizeScrollDistance: the axis is 0 or 1");
    UiRect& viewport = view.Viewport();
    const Rect content = TransformBoundsTo(view.Content(), viewport.Owner().transform);
    // Content of 1000 in a viewport of 400 hides 600, so a distance of 150 becomes 0.25. Missing
    // content counts as empty and gives 0.
    const float hidden = content.size[axis] - viewport.LocalRect().size[axis];
    return hidden > 0 ? distance / hidden : 0;
}

}  // namespace quib
