/*
 * Puts an icon where the line from the middle of the screen to its target meets the nearest edge,
 * then pushes it off covers. SetTarget comes first. After that, Slide moves `inside` between 0 and
 * 1, and AdaptPositionAndRotation turns it into a distance from the edge.
 */
#include "battle/hud/markers/UIOutScreenIcon.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "core/ui/UiPlaces.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/World.h"
#include "engine/ui/Canvas.h"

namespace quib {

REGISTER_COMPONENT(UIOutScreenIcon)

/// Where the line first crosses an edge, from 0 at its start to 1 at its end. `nullopt` if nowhere.
static std::optional<float> FindCrossing(glm::vec2 from, glm::vec2 to, const Rect& rect) {
    // The line is within the rectangle from its last entry to its first exit over both axes. From
    // (0, 0) to (10, 0), with x from 4 to 8 and y from -1 to 1, that is 0.4 to 0.8, and the result
    // is 0.4.
    float enter = -INFINITY, leave = INFINITY;
    for (int axis = 0; axis < 2; ++axis) {
        const float way = to[axis] - from[axis];
        const float first = (rect.min[axis] - from[axis]) / way, last = (rect.Max()[axis] - from[axis]) / way;
        // A line parallel to these edges has divided by zero above, so its quotients must not
        // reach `enter` and `leave`. It either misses the rectangle or isn't limited on this axis.
        if (way == 0 && (from[axis] < rect.min[axis] || from[axis] > rect.Max()[axis])) return std::nullopt;
        if (way == 0) continue;
        enter = std::max(enter, std::min(first, last));
        leave = std::min(leave, std::max(first, last));
    }
    if (enter > leave) return std::nullopt;
    // A line that starts inside has a negative `enter`, so its exit counts.
    for (const float crossing : {enter, leave})
        if (crossing >= 0 && crossing <= 1) return crossing;
    return std::nullopt;
}

/// Moves a place off a cover, towards the middle of the screen.
static glm::vec2 MoveOff(const Rect& cover, glm::vec2 place, glm::vec2 halfSize, glm::vec2 center) {
    // Grown by half the icon on each side, so that testing its centre is enough for the whole
    // icon.
    const Rect taken{cover.min - halfSize, cover.size + 2.0f * halfSize};
    if (!taken.Contains(place)) return place;
    const glm::vec2 beside(cover.Center().x < center.x ? taken.Max().x : taken.min.x,
                           cover.Center().y < center.y ? taken.Max().y : taken.min.y);
    const int axis = std::abs(beside.x - place.x) < std::abs(beside.y - place.y) ? 0 : 1;
    place[axis] = beside[axis];
    return place;
}

void UIOutScreenIcon::SetTarget(MovingElement& target) {
    currentTarget = &target;
    const Ref<Sprite>* picture = heads.Find(std::string(NameOf(target.outScreenIcon)));
    if (head && picture) head->SetSprite(*picture);
}

void UIOutScreenIcon::AdaptPositionAndRotation(const std::vector<Rect>& limits,
                                               const std::vector<Rect>& covers) {
    const Camera* camera = Camera::Main();
    const auto* canvas = Owner().GetInParents<Canvas>();
    if (!currentTarget || !camera || !canvas) return;
    const glm::vec2 place =
        camera->WorldToScreen(currentTarget->GhostOrSelf().Owner().transform.WorldPosition());
    const glm::vec2 center = glm::vec2(World::Current().Part<Screen>().Pixels()) / 2.0f;
    // Twice the distance, so that the line can reach an edge beyond a target that is still on the
    // screen. With the middle at x = 500, the target at 900 and the edge at 1000, the crossing is
    // at 500 / 800 = 0.625.
    const glm::vec2 way = 2.0f * (place - center);
    std::optional<float> nearest;
    for (const Rect& limit : limits)
        if (const auto crossing = FindCrossing(center, center + way, limit))
            nearest = std::min(*crossing, nearest.value_or(1));
    if (!nearest || way == glm::vec2(0)) return;
    const glm::vec2 back = glm::normalize(way) * iconOffset * canvas->Root().ScaleFactor();
    glm::vec2 own = center + way * *nearest - back;
    for (int i = 0; i < 2; ++i)  // leaving one may lead to the next
        for (const Rect& cover : covers)
            own = MoveOff(cover, own, GetScreenRect(UiRect::Of(Owner())).size / 2.0f, center);
    // At `inside` 0 this is 2, which puts the icon as far beyond the edge as it will lie within
    // it. At 0.5 it is 0.5, and at 1 nothing is left.
    const float outside = 2 * (1 - inside) * (1 - inside);  // comes from as far beyond the edge
    Owner().transform.SetWorldPosition(canvas->FromScreen(own + back * outside));
    if (arrow) arrow->transform.SetLocalAngle(glm::degrees(std::atan2(way.y, way.x)));
}

bool UIOutScreenIcon::Slide(bool isWanted) {
    constexpr float seconds = 0.25f;
    const float way = World::Current().time.Delta(Clock::Unscaled) / seconds;
    inside = std::clamp(inside + (isWanted ? way : -way), 0.0f, 1.0f);
    // A wanted icon stays even at 0, where each new one starts.
    return isWanted || inside > 0;
}

void UIOutScreenIcon::MoveCameraToCharacter() {
    if (!currentTarget) return;
    HeroSelection* selection = HeroBattle::Current().Selection();
    auto* hero = dynamic_cast<PlayerElement*>(currentTarget.Get());
    // Selecting another hero ends the tap here. The camera is moved directly only for the selected
    // hero or for other elements.
    if (selection && hero && selection->Selected() != hero) return selection->SetSelected(hero);
    if (auto* camera = CameraMovementManagerXZ::Instance()) camera->MoveToElement(*currentTarget, {});
}

}  // namespace quib
