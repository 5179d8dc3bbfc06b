#pragma once

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace engine {
class Camera;
class ScrollView;
class Transform;
class UiRect;
}  // namespace engine

/// Where parts of the UI are in other coordinates.
namespace quib {

/// The part of the screen that it covers, in pixels; seen by `camera`, or by default as its canvas is shown.
Rect GetScreenRect(UiRect& rect, const Camera* camera = nullptr);

/// The smallest axis-aligned rectangle around it, in the target's coordinates. Empty for null.
Rect TransformBoundsTo(UiRect* source, const Transform& target);

/// Converts a distance in the view to its normalized positions. Axis 0 is the horizontal one. 0 if there is
/// nothing to scroll.
float NormalizeScrollDistance(ScrollView& view, int axis, float distance);

}  // namespace quib
