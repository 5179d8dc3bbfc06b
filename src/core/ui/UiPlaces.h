#pragma once

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace engine {
class Camera;
class ScrollView;
class Transform;
class UiRect;
}  // namespace engine

/// Where things of the UI lie, seen from elsewhere.
namespace quib {

/// The part of the screen that it covers, in pixels; through a camera, or as its canvas is shown.
Rect GetScreenRect(UiRect& rect, const Camera* camera = nullptr);

/// The smallest upright rectangle around it, as the target sees it. Empty for none.
Rect TransformBoundsTo(UiRect* source, const Transform& target);

/// Makes a distance in the view one of its normalized positions; 0 is the width. What has no room to scroll
/// gives 0.
float NormalizeScrollDistance(ScrollView& view, int axis, float distance);

}  // namespace quib
