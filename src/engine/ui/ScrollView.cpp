/*
 * Scrolls a content rectangle inside a viewport, by dragging, wheel, normalized position or
 * selection. These measure an axis with SpanOf; most move the content at once through Shift, while
 * Reveal only sets a goal. Once a frame, OnLateFrame lets Glide turn the dragged distance into
 * velocity, or, without a drag, ease towards a goal or coast. Rest drops goals and velocity, so
 * that old motion doesn't work against new input.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UiGraphic.h"
#include "engine/ui/UiMask.h"
#include "engine/ui/UiRect.h"

namespace engine {

REGISTER_COMPONENT(ScrollView)

void ScrollView::OnCreated() {
    Object& seenThrough = Viewport().Owner();
    if (!seenThrough.Get<UiMask>()) seenThrough.Add<UiMask>();
    if (!seenThrough.Get<UiGraphic>()) seenThrough.Add<UiGraphic>();  // so that gaps can be dragged, too
}

void ScrollView::OnDisabled() {
    // Otherwise a drag that was cut off would keep Glide from easing or coasting after the view is
    // enabled again.
    isDragging = false;
    Rest();
}

void ScrollView::Rest() {
    velocity = {0, 0};
    goals[0] = goals[1] = {};
}

UiRect& ScrollView::Viewport() {
    return viewport ? UiRect::Of(*viewport) : Area();
}

// Unless content is given, the viewport's first child is scrolled; null if there is none.
UiRect* ScrollView::Content() {
    if (content) return &UiRect::Of(*content);
    const auto& children = Viewport().Owner().Children();
    return children.empty() ? nullptr : &UiRect::Of(*children[0]);
}

// Both rectangles are in the viewport's local space, so their starts can be compared. Without
// content, the view stands in for it and nothing moves.
ScrollView::Span ScrollView::SpanOf(int axis) {
    const Rect view = Viewport().LocalRect();
    UiRect* shown = Content();
    const Rect bounds = shown ? shown->BoundsIn(Viewport().Owner().transform) : view;
    return {view.min[axis], view.size[axis], bounds.min[axis], bounds.size[axis]};
}

/// Content smaller than the view may lie anywhere in it.
float ScrollView::Span::Allowed(float wanted) const {
    // The two limits change order when the content is smaller. With a view start of 0, a hidden
    // length of 200 allows -200 to 0, and one of -50 allows 0 to 50.
    const float other = viewStart - Hidden();
    return std::clamp(wanted, std::min(viewStart, other), std::max(viewStart, other));
}

glm::vec2 ScrollView::NormalizedPosition() {
    // An axis with nothing to scroll reports the left or the top end.
    glm::vec2 position{0, 1};
    for (int axis : {0, 1}) {
        const Span span = SpanOf(axis);
        // With the view starting at 0, the content at -50 and 200 hidden, the position is 0.25.
        if (span.Hidden() > tolerance) position[axis] = (span.viewStart - span.start) / span.Hidden();
    }
    return position;
}

void ScrollView::SetNormalizedPosition(glm::vec2 value) {
    SetNormalizedPosition(0, value.x);
    SetNormalizedPosition(1, value.y);
}

// The value isn't clamped: beyond 0 to 1 the content passes its end, and Glide brings it back if
// this axis scrolls.
void ScrollView::SetNormalizedPosition(int axis, float value) {
    Rest();
    const Span span = SpanOf(axis);
    if (span.Hidden() > tolerance) Shift(axis, span.viewStart - value * span.Hidden() - span.start);
}

void ScrollView::Shift(int axis, float distance) {
    UiRect* moved = Content();
    if (!moved || distance == 0) return;
    glm::vec2 position = moved->AnchoredPosition();
    position[axis] += distance;
    moved->SetAnchoredPosition(position);
}

// Without a canvas each place is the same, so a drag moves nothing.
glm::vec2 ScrollView::PlaceOf(const PointerEvent& event) {
    const auto* canvas = Owner().GetInParents<Canvas>();
    return canvas ? Viewport().Owner().transform.ToLocal(canvas->FromScreen(event.place)) : glm::vec3(0);
}

void ScrollView::OnDragPrepared(const PointerEvent&) {
    Rest();
}

void ScrollView::OnDragBegun(const PointerEvent& event) {
    // Drags with other buttons are ignored from here on.
    isDragging = event.button == PointerButton::Left;
    lastPlace = PlaceOf(event);
}

void ScrollView::OnDragged(const PointerEvent& event) {
    if (!isDragging) return;
    const glm::vec2 place = PlaceOf(event);
    for (int axis : {0, 1}) {
        const Span span = SpanOf(axis);
        if (!Scrolls(axis) || span.Hidden() <= tolerance) continue;
        float distance = place[axis] - lastPlace[axis];
        // Beyond the ends, the content resists more and more.
        const float overshoot = std::abs(span.start - span.Allowed(span.start));
        // In a view 400 long, content 100 beyond its end follows at 0.5 - 0.25 = a quarter of the
        // pointer's speed; from 200 on it doesn't follow.
        if (overshoot > 0) distance *= std::max(0.0f, 0.5f - overshoot / span.viewLength);
        Shift(axis, distance);
        // Adds the distance after resistance, so the velocity matches what the content really did.
        dragged[axis] += distance;
    }
    lastPlace = place;
}

void ScrollView::OnDragEnded(const PointerEvent&) {
    isDragging = false;
}

// Unlike a drag, the wheel can't leave the content beyond its ends. A view that only scrolls
// sideways uses the vertical notches if there are no sideways ones.
void ScrollView::OnScroll(const PointerEvent& event) {
    Rest();
    for (int axis : {0, 1}) {
        if (!Scrolls(axis)) continue;
        // Most wheels only turn up and down.
        const float notches =
            axis == 0 && !vertical && event.scrolled.x == 0 ? event.scrolled.y : -event.scrolled[axis];
        const Span span = SpanOf(axis);
        Shift(axis, span.Allowed(span.start + notches * wheelStep) - span.start);
    }
}

void ScrollView::Reveal(UiRect& rect) {
    const Rect bounds = rect.BoundsIn(Viewport().Owner().transform);
    for (int axis : {0, 1}) {
        const Span span = SpanOf(axis);
        if (!Scrolls(axis) || span.Hidden() <= tolerance) continue;
        const float before = span.viewStart - bounds.min[axis];
        const float behind = bounds.Max()[axis] - (span.viewStart + span.viewLength);
        // If the rectangle sticks out at both ends, its start is shown. In a view from 0 to 400,
        // one from 450 to 500 is 100 behind, so the content's goal lies 100 lower.
        if (before > 0)
            goals[axis] = span.Allowed(span.start + before);
        else if (behind > 0)
            goals[axis] = span.Allowed(span.start - behind);
    }
}

void ScrollView::FollowSelection() {
    Object* selected = World::Current().Part<EventSystem>().Selected();
    if (lastSelected == selected) return;
    // Remembered even if nothing is revealed, so each change of selection counts once and the user
    // can scroll away afterwards.
    lastSelected = selected;
    if (!followsSelection || !selected || !Content() || !selected->IsBelow(Content()->Owner())) return;
    auto* control = selected->Get<Selectable>();
    // A pressed control stays where it is, or it would slide away under the pointer.
    if (control && control->State() != SelectionState::Pressed) Reveal(control->Area());
}

void ScrollView::OnLateFrame() {
    FollowSelection();
    const float seconds = World::Current().time.Delta(Clock::Unscaled);
    // Glide divides by the time. The dragged distance is kept for the next frame that has some.
    if (seconds <= 0) return;
    for (int axis : {0, 1})
        if (Scrolls(axis)) Glide(axis, seconds);
    dragged = {0, 0};
}

void ScrollView::Glide(int axis, float seconds) {
    if (isDragging) {
        const float now = dragged[axis] / seconds;
        // Smooths the velocity over several frames: at 60 frames a second, each moves it a quarter
        // of the way to the latest speed. The limit of 1 prevents overshooting in long frames.
        velocity[axis] += (now - velocity[axis]) * std::min(1.0f, seconds * 15);
        return;
    }
    const Span span = SpanOf(axis);
    // Without a goal, this is the nearest allowed place: no distance if the content lies within
    // its limits, and the way back if it was pulled or coasted past an end.
    const float goal = goals[axis].value_or(span.Allowed(span.start));
    const float distance = goal - span.start;
    if (std::abs(distance) > tolerance) {
        velocity[axis] = 0;
        const bool isNear = std::abs(distance) < 0.5f;
        // Covers about a fifth of the remaining way per frame at 60 a second, and the exponential
        // keeps the pace the same at other rates. The last half unit is done in one step, as
        // easing alone would never arrive.
        Shift(axis, isNear ? distance : distance * (1 - std::exp(-14 * seconds)));
        return;
    }
    goals[axis] = {};
    if (velocity[axis] == 0) return;
    Shift(axis, velocity[axis] * seconds);
    velocity[axis] *= std::exp(-2 * seconds);
    // The decay alone never reaches zero, so slow motion is stopped here.
    if (std::abs(velocity[axis]) < 5) velocity[axis] = 0;
}

}  // namespace engine
