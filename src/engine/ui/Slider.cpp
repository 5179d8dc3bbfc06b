#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Describe.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace engine {

REGISTER_COMPONENT(Slider)
REGISTER_CALL(Slider, SetValue)

static int AxisOf(MoveDirection direction) {
    return direction == MoveDirection::Left || direction == MoveDirection::Right ? 0 : 1;
}

static bool IsForward(MoveDirection direction) {
    return direction == MoveDirection::Right || direction == MoveDirection::Up;
}

void Slider::SetValue(float wanted) {
    const float before = value;
    ShowValue(wanted);
    if (value == before) return;
    Make(onChanged, *this);
    OnChanged(value);
}

void Slider::ShowValue(float wanted) {
    if (isWhole) wanted = std::round(wanted);
    value = std::max(lowest, std::min(wanted, highest));
    const int axis = AxisOf(direction);
    const float part = Part();
    const bool isForward = IsForward(direction);
    const float place = isForward ? part : 1 - part;
    if (fill) {
        glm::vec2 from = fill->AnchorMin(), to = fill->AnchorMax();
        from[axis] = isForward ? 0 : place;
        to[axis] = isForward ? place : 1;
        fill->SetAnchors(from, to);
    }
    if (handle) {
        glm::vec2 from = handle->AnchorMin(), to = handle->AnchorMax();
        from[axis] = to[axis] = place;
        handle->SetAnchors(from, to);
    }
}

void Slider::SetRange(float low, float high) {
    lowest = low;
    highest = high;
    SetValue(value);
}

void Slider::SetParts(UiRect* filled, UiRect* grabbed) {
    fill = filled;
    handle = grabbed;
    ShowValue(value);
}

float Slider::Part() const {
    return highest > lowest ? (value - lowest) / (highest - lowest) : 0;
}

void Slider::OnDragPrepared(const PointerEvent& event) {
    grip = {0, 0};
    const auto* canvas = Owner().GetInParents<Canvas>();
    if (!canvas) return;
    const glm::vec3 place = canvas->FromScreen(event.place);
    if (handle && handle->Contains(place))
        grip = glm::vec2(handle->Owner().transform.ToLocal(place)) - handle->LocalRect().Center();
    else
        FollowPointer(event);
}

void Slider::OnDragged(const PointerEvent& event) {
    FollowPointer(event);
}

void Slider::FollowPointer(const PointerEvent& event) {
    const auto* canvas = Owner().GetInParents<Canvas>();
    if (event.button != PointerButton::Left || !canvas || !IsInteractable()) return;
    UiRect* moved = handle ? handle.Get() : fill.Get();
    UiRect* track = moved && moved->Around() ? moved->Around() : &Area();
    const Rect rect = track->LocalRect();
    const int axis = AxisOf(direction);
    if (rect.size[axis] <= 0) return;
    const glm::vec2 place =
        glm::vec2(track->Owner().transform.ToLocal(canvas->FromScreen(event.place))) - grip;
    const float part = (place[axis] - rect.min[axis]) / rect.size[axis];
    SetValue(lowest + (highest - lowest) * (IsForward(direction) ? part : 1 - part));
}

void Slider::OnMove(MoveEvent& event) {
    if (event.direction == MoveDirection::None || AxisOf(event.direction) != AxisOf(direction) ||
        !IsInteractable())
        return Selectable::OnMove(event);
    const float step = isWhole ? 1 : (highest - lowest) / 10;
    SetValue(value + (IsForward(event.direction) == IsForward(direction) ? step : -step));
}

}  // namespace engine
