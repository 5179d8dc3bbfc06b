#include "spare/ui/ScreenAreas.h"

#include <algorithm>
#include <glm/common.hpp>
#include <optional>

#include "core/math/Vectors.h"
#include "core/ui/UiPlaces.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiRect.h"

namespace quib {

Rect Intersect(const Rect& one, const Rect& two) {
    const glm::vec2 min = glm::max(one.min, two.min);
    return {min, glm::min(one.Max(), two.Max()) - min};
}

Rect GetScreenArea(const Camera& camera, const Rect& screenArea) {
    return Intersect(screenArea, camera.PixelRect());
}

Rect GetSafeArea(const Camera& camera) {
    return GetScreenArea(camera, World::Current().Part<Screen>().SafeArea());
}

static const Canvas* CanvasOf(const UiRect& rect) {
    const auto* canvas = rect.Owner().GetInParents<Canvas>();
    return canvas && canvas->IsActiveAndEnabled() ? canvas : nullptr;
}

static std::optional<glm::vec2> Convert(const UiRect& rect, glm::vec2 screenPlace) {
    const Canvas* canvas = CanvasOf(rect);
    if (!canvas) return std::nullopt;
    return XY(rect.Owner().transform.ToLocal(canvas->FromScreen(screenPlace)));
}

static glm::vec2 ConvertOrLog(const UiRect& rect, glm::vec2 screenPlace, std::string_view what) {
    const std::optional<glm::vec2> place = Convert(rect, screenPlace);
    if (!place) LogError("Could not convert {0} to local.", what);
    return place.value_or(glm::vec2(0));
}

glm::vec2 ScreenToLocal(const UiRect& rect, glm::vec2 screenPlace) {
    return ConvertOrLog(rect, screenPlace, "screen position");
}

Rect GetLocalScreenArea(const UiRect& rect, const Rect& screenArea) {
    const Canvas* canvas = CanvasOf(rect);
    const Camera* camera = canvas ? canvas->ViewingCamera() : nullptr;
    const Rect area = camera ? GetScreenArea(*camera, screenArea) : screenArea;
    const auto min = Convert(rect, area.min), max = Convert(rect, area.Max());
    return min && max ? Rect{*min, *max - *min} : Rect();
}

Rect GetLocalSafeArea(const UiRect& rect) {
    return GetLocalScreenArea(rect, World::Current().Part<Screen>().SafeArea());
}

Rect GetLocalScreenRect(const UiRect& rect) {
    return GetLocalScreenArea(rect, {{0, 0}, glm::vec2(World::Current().Part<Screen>().Pixels())});
}

glm::vec2 GetLocalPosition(const PointerEvent& event, const UiRect& target) {
    return ConvertOrLog(target, event.place, "position");
}

glm::vec2 GetLocalPressPosition(const PointerEvent& event, const UiRect& target) {
    return ConvertOrLog(target, event.pressPlace, "press position");
}

glm::vec2 GetLocalDelta(const PointerEvent& event, const UiRect& target) {
    return ConvertOrLog(target, event.moved, "delta") - Convert(target, {0, 0}).value_or(glm::vec2(0));
}

void ScrollToCenter(ScrollView& view, UiRect& target) {
    UiRect& viewport = view.Viewport();
    const float above =
        viewport.LocalRect().Center().y - TransformBoundsTo(&target, viewport.Owner().transform).Center().y;
    const float position = view.NormalizedPosition().y - NormalizeScrollDistance(view, 1, above);
    view.SetNormalizedPosition(1, std::clamp(position, 0.0f, 1.0f));
}

bool IsVisible(const Camera& camera, glm::vec3 point, float border) {
    const glm::vec2 place = camera.WorldToViewport(point);
    return std::min(place.x, place.y) >= border && std::max(place.x, place.y) <= 1 - border;
}

bool IsVisible(const Camera& camera, glm::vec3 center, glm::vec3 extents, float border) {
    for (const glm::vec3 side : {glm::vec3(1, 1, 1), {-1, 1, 1}, {1, -1, 1}, {1, 1, -1}})
        if (!IsVisible(camera, center + side * extents, border) ||
            !IsVisible(camera, center - side * extents, border))
            return false;
    return true;
}

glm::vec2 SizeAtDistance(const Camera& camera) {
    return {camera.VisibleWidth(), camera.VisibleHeight()};
}

std::string ResolutionString(glm::ivec2 resolution, const std::string& separator) {
    return std::to_string(resolution.x) + separator + std::to_string(resolution.y);
}

Rect ConstrainToAspect(const Rect& rect, float aspect) {
    const glm::vec2 size = {std::min(rect.size.x, rect.size.y * aspect),
                            std::min(rect.size.y, rect.size.x / aspect)};
    return {rect.Center() - size / 2.0f, size};
}

Rect AspectFit(const Rect& container, float aspect, float safeWidth, float safeHeight, bool fill) {
    if (container.size.x <= 0 || container.size.y <= 0) return container;
    const glm::vec2 safe = glm::max(glm::vec2(safeWidth, safeHeight), glm::vec2(0.0001f));
    const float safeAspect = safe.x * aspect / safe.y;
    const bool isWider = safeAspect > container.size.x / container.size.y;
    const glm::vec2 fitting = isWider && !fill ? glm::vec2(container.size.x, container.size.x / safeAspect)
                                               : glm::vec2(container.size.y * safeAspect, container.size.y);
    const glm::vec2 size = fitting / safe;
    return {container.Center() - size / 2.0f, size};
}

glm::vec2 RandomPosition(const Rect& rect) {
    engine::Random& random = World::Current().random;
    const float x = random.Range(rect.min.x, rect.Max().x);
    return {x, random.Range(rect.min.y, rect.Max().y)};
}

}  // namespace quib
