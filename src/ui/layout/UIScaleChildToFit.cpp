/*
 * Scales one child evenly to this object's rectangle. Enabling and changes of the rectangle only
 * mark the object for layout; SetLayout then chooses the axis that decides the scale, and FitAlong
 * sets the child's anchors, scale and position.
 */
#include "ui/layout/UIScaleChildToFit.h"

#include <cmath>

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/ui/Layouts.h"

namespace quib {

REGISTER_COMPONENT(UIScaleChildToFit)

void UIScaleChildToFit::OnEnabled() {
    World::Current().Part<Layouts>().Mark(Owner());
}

void UIScaleChildToFit::OnRectChanged() {
    World::Current().Part<Layouts>().Mark(Owner());
}

void UIScaleChildToFit::SetLayout(int axis) {
    if (axis == 0 || Owner().Children().empty()) return;  // the child has its size by then
    Object& object = fitChild ? *fitChild : *Owner().Children().front();
    if (object.Parent() != &Owner()) return;
    UiRect& child = UiRect::Of(object);
    const glm::vec2 scale = Area().LocalRect().size / child.SizeDelta();
    // A child with a side of zero gives infinity or NaN, and an empty rectangle gives zero.
    if (!std::isfinite(scale.x) || !std::isfinite(scale.y) || scale.x == 0 || scale.y == 0) return;
    // A child of 200 x 100 in a room of 400 x 300 gives (2, 3). Fit takes 2 and shows it at 400 x
    // 200, Fill takes 3 and shows it at 600 x 300.
    const bool isNarrower = scale.x < scale.y;
    const bool fitsWidth = mode == FitMode::Width || (mode == FitMode::Fit && isNarrower) ||
                           (mode == FitMode::Fill && !isNarrower);
    FitAlong(fitsWidth ? 0 : 1, child, fitsWidth ? scale.x : scale.y);
}

void UIScaleChildToFit::FitAlong(int axis, UiRect& child, float scale) const {
    const bool isFree = mode == FitMode::Width || mode == FitMode::Height;  // the other axis stays as it is
    glm::vec2 pivot = child.Pivot(), min = child.AnchorMin(), max = child.AnchorMax();
    for (int each : {0, 1}) {
        if (isFree && each != axis) continue;
        // With the pivot at 0, the position set below is that of the child's lower edge.
        pivot[each] = 0;
        min[each] = max[each] = 0.5f;
    }
    child.SetPivot(pivot);
    child.SetAnchors(min, max);
    Transform& place = child.Owner().transform;
    place.SetLocalScale(glm::vec3(scale));
    const Rect room = child.ParentRect()->LocalRect();
    glm::vec3 position = place.LocalPosition();
    position[axis] = room.min[axis];
    const int other = 1 - axis;
    // Fill makes the remaining space negative: (400 - 600) * 0.5 = -100, so equal parts stick out
    // on both sides.
    if (!isFree)
        position[other] =
            room.min[other] + (room.size[other] - scale * child.LocalRect().size[other]) * alignment;
    place.SetLocalPosition(position);
}

}  // namespace quib
