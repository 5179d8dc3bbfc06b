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

/// Parts of the screen, in pixels from its lower left corner, and how controls see them. What no canvas shows
/// sees nothing: that gives rectangles and points of 0.
namespace quib {

/// What both have in common. Of two that don't touch, the size is below 0.
Rect Intersect(const Rect& one, const Rect& two);
/// The part of it that the camera fills.
Rect GetScreenArea(const Camera& camera, const Rect& screenArea);
/// Free of notches and round corners.
Rect GetSafeArea(const Camera& camera);

Rect GetLocalScreenArea(const UiRect& rect, const Rect& screenArea);
Rect GetLocalSafeArea(const UiRect& rect);
/// All of what its canvas is shown on.
Rect GetLocalScreenRect(const UiRect& rect);

glm::vec2 ScreenToLocal(const UiRect& rect, glm::vec2 screenPlace);
glm::vec2 GetLocalPosition(const PointerEvent& event, const UiRect& target);
glm::vec2 GetLocalPressPosition(const PointerEvent& event, const UiRect& target);
glm::vec2 GetLocalDelta(const PointerEvent& event, const UiRect& target);

/// Scrolls until the target is in the middle of the view, or as near as it can be.
void ScrollToCenter(ScrollView& view, UiRect& target);

/// Whether the camera has it in view, and not in the border, which is a part of the width and height.
bool IsVisible(const Camera& camera, glm::vec3 point, float border = 0);
/// All corners of a box. `extents` lead from its middle to one of them.
bool IsVisible(const Camera& camera, glm::vec3 center, glm::vec3 extents, float border);
/// In units.
glm::vec2 SizeAtDistance(const Camera& camera);

/// "1280x720"
std::string ResolutionString(glm::ivec2 resolution, const std::string& separator);
/// The largest rectangle of this shape in the middle of it.
Rect ConstrainToAspect(const Rect& rect, float aspect);
/// For a picture of which only the middle has to be seen: that fits the container, or fills it.
Rect AspectFit(const Rect& container, float aspect, float safeWidth, float safeHeight, bool fill);
/// A random point in it.
glm::vec2 RandomPosition(const Rect& rect);

}  // namespace quib
