#include "battle/hud/heroes/UICameraWorldPoint.h"

#include "core/ui/UiPlaces.h"
#include "engine/drawing/Camera.h"
#include "input/camera/CameraManager.h"

namespace quib {

glm::vec3 UICameraWorldPoint(UiRect& rect, glm::vec2 share) {
    const Rect area = GetScreenRect(rect);
    const glm::vec2 place = area.min + area.size * share;
    const Camera* camera = CameraManager::UICamera();
    return camera ? camera->ScreenToWorld(place) : glm::vec3(place, 0);
}

}  // namespace quib
