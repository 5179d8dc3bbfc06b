/*
 * Drags and moves along the slider's axis are turned into a wanted value for SetValue, which tells
 * the listeners if the value really changed. SetValueSilently does the actual work: it rounds,
 * clamps and then places the fill and the handle through their anchors. OnDragPrepared has to come
 * before OnDragged, because it notes where the handle was grabbed.
 */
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
    SetValueSilently(wanted);
    // Compared after rounding and clamping: with whole numbers, going from 3 to 3.2 calls nobody.
    if (value == before) return;
    MakeCalls(onChanged, *this);
    OnChanged(value);
}

void Slider::SetValueSilently(float wanted) {
    if (isWhole) wanted = std::round(wanted);
    // Clamped after rounding, so the range has the last word. If the bounds are swapped, lowest
    // wins.
    value = std::max(lowest, std::min(wanted, highest));
    const int axis = AxisOf(direction);
    const bool isForward = IsForward(direction);
    // Anchors count from the left or the bottom, so the other directions are mirrored: at a Part
    // of 0.3 the handle stands at 0.7, and the fill reaches from there to 1.
    const float place = isForward ? Part() : 1 - Part();
    auto stretch = [axis](const Ref<Object>& part, float from, float to) {
        if (!part) return;
        UiRect& rect = UiRect::Of(*part);
        glm::vec2 min = rect.AnchorMin(), max = rect.AnchorMax();
        min[axis] = from;
        max[axis] = to;
        rect.SetAnchors(min, max);
    };
    stretch(fill, isForward ? 0 : place, isForward ? place : 1);
    stretch(handle, place, place);
}

void Slider::SetRange(float low, float high) {
    lowest = low;
    highest = high;
    // Even a value that stays the same needs new places for its parts: 0.5 moves from the middle
    // to a quarter when the range grows from 0..1 to 0..2.
    SetValue(value);
}

void Slider::SetParts(Object* filled, Object* grabbed) {
    fill = filled;
    handle = grabbed;
    SetValueSilently(value);
}

float Slider::Part() const {
    return highest > lowest ? (value - lowest) / (highest - lowest) : 0;
}

void Slider::OnDragPrepared(const PointerEvent& event) {
    grip = {0, 0};
    const auto* canvas = Owner().GetInParents<Canvas>();
    if (!canvas) return;
    const glm::vec3 place = canvas->FromScreen(event.place);
    // A grabbed handle keeps its distance to the pointer and doesn't jump. A press elsewhere moves
    // the value there at once.
    if (handle && UiRect::Of(*handle).Contains(place))
        grip = glm::vec2(handle->transform.ToLocal(place)) - UiRect::Of(*handle).LocalRect().Center();
    else
        FollowPointer(event);
}

void Slider::OnDragged(const PointerEvent& event) {
    FollowPointer(event);
}

void Slider::FollowPointer(const PointerEvent& event) {
    const auto* canvas = Owner().GetInParents<Canvas>();
    if (event.button != PointerButton::Left || !canvas || !IsInteractable()) return;
    // The parts' anchors are fractions of the rectangle around them, so the pointer is measured in
    // that one.
    const Ref<Object>& moved = handle ? handle : fill;
    UiRect* around = moved ? UiRect::Of(*moved).ParentRect() : nullptr;
    UiRect& track = around ? *around : Area();
    const Rect rect = track.LocalRect();
    const int axis = AxisOf(direction);
    if (rect.size[axis] <= 0) return;
    const glm::vec2 place =
        glm::vec2(track.Owner().transform.ToLocal(canvas->FromScreen(event.place))) - grip;
    const float part = (place[axis] - rect.min[axis]) / rect.size[axis];
    // The part may lie outside 0 to 1 when the pointer leaves the track; SetValue clamps the
    // result.
    SetValue(lowest + (highest - lowest) * (IsForward(direction) ? part : 1 - part));
}

void Slider::OnMove(MoveEvent& event) {
    // Moves across the axis pass the selection on, as do all moves while the slider can't be used.
    if (event.direction == MoveDirection::None || AxisOf(event.direction) != AxisOf(direction) ||
        !IsInteractable())
        return Selectable::OnMove(event);
    // Moving in the slider's own direction adds: if it grows to the left, Left raises the value.
    const float step = isWhole ? 1 : (highest - lowest) / 10;
    SetValue(value + (IsForward(event.direction) == IsForward(direction) ? step : -step));
}

}  // namespace engine
