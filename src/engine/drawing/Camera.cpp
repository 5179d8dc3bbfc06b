/*
 * Describes what a camera without perspective sees, and converts points between the world, the
 * viewport and the screen. View derives the origin, axes and extent from the owner's transform and
 * the camera's fields; the viewport conversions build on it, and the screen ones add the
 * viewport's pixel rectangle. An enabled camera enters itself on the stage.
 */
#include "engine/drawing/Camera.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>

#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Stage.h"
#include "engine/objects/Object.h"

namespace engine {

REGISTER_COMPONENT(Camera)

Camera* Camera::Main() {
    const std::vector<Camera*>& cameras = World::Current().Part<Stage>().Cameras();
    return cameras.empty() || cameras.front()->isOverlay ? nullptr : cameras.front();
}

void Camera::OnEnabled() {
    World::Current().Part<Stage>().Add(*this);
}

Rect Camera::PixelRect() const {
    glm::vec2 pixels = World::Current().Part<Screen>().Pixels();
    return {viewport.min * pixels, viewport.size * pixels};
}

float Camera::Aspect() const {
    glm::vec2 pixels = PixelRect().size;
    // A viewport without height counts as square, which avoids a division by zero.
    return pixels.y > 0 ? pixels.x / pixels.y : 1;
}

DrawView Camera::View() const {
    DrawView view;
    // The columns of the rotation matrix are the camera's own x, y and z axes in the world.
    glm::mat3 turned = glm::mat3_cast(Owner().transform.WorldRotation());
    view.origin = Owner().transform.WorldPosition();
    view.right = turned[0];
    view.up = turned[1];
    view.ahead = turned[2];
    view.sortAxis = sortAxis == glm::vec3(0) ? view.ahead : sortAxis;
    float height = std::max(0.0001f, size);  // an animation may set any size
    view.halfSize = {height * Aspect(), height};
    // Must use the full half size, before it shrinks below. With a half width of 10 and a viewRect
    // over the right half, the centre moves by 5 and the half width becomes 5, so 0 to 10 is
    // visible instead of -10 to 10.
    const glm::vec2 shift = (viewRect.Center() * 2.0f - 1.0f) * view.halfSize;
    view.origin += view.right * shift.x + view.up * shift.y;
    view.halfSize *= glm::max(viewRect.size, glm::vec2(0.0001f));
    // A viewport 1080 pixels high that shows 10 units gives 108.
    view.pixelsPerUnit = std::max(1.0f, PixelRect().size.y) / (2 * view.halfSize.y);
    return view;
}

glm::vec2 Camera::WorldToViewport(glm::vec3 point) const {
    DrawView view = View();
    glm::vec3 from = point - view.origin;
    // The offset runs from -halfSize to halfSize, which becomes 0 to 1 inside the view. The
    // distance ahead is lost, so the way back has to be given one.
    return glm::vec2(0.5f) +
           glm::vec2(glm::dot(from, view.right), glm::dot(from, view.up)) / (2.0f * view.halfSize);
}

glm::vec3 Camera::ViewportToWorld(glm::vec2 place, float distance) const {
    DrawView view = View();
    glm::vec2 from = (place * 2.0f - 1.0f) * view.halfSize;
    return view.origin + view.right * from.x + view.up * from.y + view.ahead * distance;
}

glm::vec2 Camera::WorldToScreen(glm::vec3 point) const {
    Rect rect = PixelRect();
    return rect.min + WorldToViewport(point) * rect.size;
}

glm::vec3 Camera::ScreenToWorld(glm::vec2 place, float distance) const {
    Rect rect = PixelRect();
    // At least one pixel is assumed each way, so that an empty viewport doesn't divide by zero.
    return ViewportToWorld((place - rect.min) / glm::max(rect.size, 1.0f), distance);
}

}  // namespace engine
