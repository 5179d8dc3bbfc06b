#pragma once

#include <glm/vec3.hpp>
#include <string>

#include "core/Engine.h"
#include "engine/basics/Rect.h"
#include "engine/ui/UiEvents.h"

namespace engine {
class Camera;
class Object;
class ScrollView;
class UiRect;
}  // namespace engine

/// Areas of the screen, in pixels from its lower left corner, and their conversion to the space of controls.
/// Without an active canvas, the results are 0.
namespace quib {

/// The overlap of both. Its size is negative if they don't touch.
Rect Intersect(const Rect& one, const Rect& two);
/// The part of the area that the camera covers.
Rect GetScreenArea(const Camera& camera, const Rect& screenArea);
/// Excludes notches and rounded corners.
Rect GetSafeArea(const Camera& camera);

Rect GetLocalScreenArea(const UiRect& rect, const Rect& screenArea);
Rect GetLocalSafeArea(const UiRect& rect);
/// The whole area of the canvas's screen or camera.
Rect GetLocalScreenRect(const UiRect& rect);

glm::vec2 ScreenToLocal(const UiRect& rect, glm::vec2 screenPlace);
glm::vec2 GetLocalPosition(const PointerEvent& event, const UiRect& target);
glm::vec2 GetLocalPressPosition(const PointerEvent& event, const UiRect& target);
glm::vec2 GetLocalDelta(const PointerEvent& event, const UiRect& target);

/// Scrolls the target as close to the middle of the view as possible.
void ScrollToCenter(ScrollView& view, UiRect& target);

/// Whether the point is in view and outside the border. `border` is a fraction of the width and height.
bool IsVisible(const Camera& camera, glm::vec3 point, float border = 0);
/// Checks all corners of a box. `extents` is half its size.
bool IsVisible(const Camera& camera, glm::vec3 center, glm::vec3 extents, float border);
/// In world units.
glm::vec2 SizeAtDistance(const Camera& camera);

/// Such as "1280x720".
std::string ResolutionString(glm::ivec2 resolution, const std::string& separator);
/// The largest centred rectangle of this aspect ratio.
Rect ConstrainToAspect(const Rect& rect, float aspect);
/// Fits a picture into the container, or fills it, where only the middle part has to be visible.
Rect AspectFit(const Rect& container, float aspect, float safeWidth, float safeHeight, bool fill);
/// A random point in it.
glm::vec2 RandomPosition(const Rect& rect);

}  // namespace quib
