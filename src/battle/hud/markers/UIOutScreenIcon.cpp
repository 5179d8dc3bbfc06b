#include "battle/hud/markers/UIOutScreenIcon.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/commander/BattleCommander.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Time.h"
#include "engine/frame/World.h"
#include "engine/ui/Canvas.h"

namespace quib {

REGISTER_COMPONENT(UIOutScreenIcon)

/// Where the line first crosses an edge, from 0 at its beginning to 1 at its end; or nowhere.
static std::optional<float> FindCrossing(glm::vec2 from, glm::vec2 to, const Rect& rect) {
    float enter = -INFINITY, leave = INFINITY;
    for (int axis = 0; axis < 2; ++axis) {
        const float way = to[axis] - from[axis];
        const float first = (rect.min[axis] - from[axis]) / way, last = (rect.Max()[axis] - from[axis]) / way;
        if (way == 0 && (from[axis] < rect.min[axis] || from[axis] > rect.Max()[axis])) return std::nullopt;
        if (way == 0) continue;
        enter = std::max(enter, std::min(first, last));
        leave = std::min(leave, std::max(first, last));
    }
    if (enter > leave) return std::nullopt;
    for (const float crossing : {enter, leave})
        if (crossing >= 0 && crossing <= 1) return crossing;
    return std::nullopt;
}

void UIOutScreenIcon::SetTarget(MovingElement& target) {
    currentTarget = &target;
    const Ref<Sprite>* picture = heads.Find(std::string(NameOf(target.outScreenIcon)));
    if (head && picture) head->SetSprite(*picture);
}

void UIOutScreenIcon::AdaptPositionAndRotation(const std::vector<Rect>& limits) {
    const Camera* camera = Camera::Main();
    const auto* canvas = Owner().GetInParents<Canvas>();
    if (!currentTarget || !camera || !canvas) return;
    const glm::vec2 place =
        camera->WorldToScreen(currentTarget->GhostOrSelf().Owner().transform.WorldPosition());
    const glm::vec2 center = glm::vec2(World::Current().Part<Screen>().Pixels()) / 2.0f;
    const glm::vec2 way = 2.0f * (place - center);
    std::optional<float> nearest;
    for (const Rect& limit : limits)
        if (const auto crossing = FindCrossing(center, center + way, limit))
            nearest = std::min(*crossing, nearest.value_or(1));
    if (!nearest || way == glm::vec2(0)) return;
    const float offset = iconOffset * (2 * inside * (2 - inside) - 1);  // as far beyond the edge at first
    const glm::vec2 back = glm::normalize(way) * offset * canvas->Root().ScaleFactor();
    Owner().transform.SetWorldPosition(canvas->FromScreen(center + way * *nearest - back));
    if (arrow) arrow->transform.SetLocalAngle(glm::degrees(std::atan2(way.y, way.x)));
}

bool UIOutScreenIcon::Slide(bool isWanted) {
    constexpr float seconds = 0.25f;
    const float way = World::Current().time.Delta(Clock::Unscaled) / seconds;
    inside = std::clamp(inside + (isWanted ? way : -way), 0.0f, 1.0f);
    return isWanted || inside > 0;
}

void UIOutScreenIcon::MoveCameraToCharacter() {
    if (!currentTarget) return;
    BattleCommander* commander = Battleground::Current().Commander();
    auto* hero = dynamic_cast<PlayerElement*>(currentTarget.Get());
    if (commander && hero && commander->Selected() != hero) return commander->SetSelected(hero);
    if (auto* camera = CameraMovementManagerXZ::Instance()) camera->MoveToElement(*currentTarget, {});
}

}  // namespace quib
