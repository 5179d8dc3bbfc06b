/*
 * Carries a click or submit through to the button's effects and picks the look to show. Clicks
 * pass a filter against accidental double clicks, while submits go straight to Press, which
 * flashes, asks a PressGuard, and then runs the authored calls and the listeners. Looks go through
 * the virtual DoStateTransition, where derived buttons put their own looks first and pass the rest
 * down. The last click is kept in the World, shared by its buttons, and times are unscaled.
 */
#include "ui/buttons/QuibButton.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/ui/UiPlaces.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/World.h"
#include "engine/ui/AnimationTriggers.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/ScrollView.h"
#include "game/flow/GameManager.h"
#include "tween/Animate.h"
#include "ui/buttons/PressGuard.h"

namespace quib {

REGISTER_COMPONENT(QuibButton)
REGISTER_CALL(QuibButton, Press)

namespace {

// One record for all buttons of a World, so that a button can tell whether the previous click went
// to another one.
struct LastClick : WorldPart {
    Ref<QuibButton> button;
    double time = -1;  // none yet
    glm::vec2 place{0};
};

}  // namespace

void QuibButton::OnEnabled() {
    UINavigationLoopSelectable::OnEnabled();
    enabledAt = World::Current().time.Exact(Clock::Unscaled);
}

/// Fingers are less exact than a mouse.
static bool IsSamePlace(glm::vec2 one, glm::vec2 other) {
    const auto& screen = World::Current().Part<Screen>();
    // The larger of 5% of the screen height and 0.3 inches. At 1080 pixels and 96 dpi that is 54
    // pixels, at 1080 pixels and 400 dpi it is 120.
    const float widest = std::max(0.05f * float(screen.Pixels().y), 0.3f * screen.DotsPerInch());
    return glm::distance(one, other) < widest;
}

/// A second click at the same place is meant for the button that was there at the first one, until the player
/// has had time to see the new one.
bool QuibButton::HasAppearedBetweenClicks(const PointerEvent& event) const {
    const auto& last = World::Current().Part<LastClick>();
    const GameManager* game = GameManager::Instance();
    // Counts from whichever came later, enabling or uncovering. After a click at 10.0 s, a button
    // enabled at 10.1 and uncovered at 10.5 ignores a click at the same place at 10.8 (0.3 s seen)
    // but takes one at 11.0 (0.5 s).
    const double seenSince = std::max(enabledAt, game ? game->UncoveredAt() : 0);
    return last.button != this && enabledAt >= last.time &&
           World::Current().time.Exact(Clock::Unscaled) - seenSince < reactionTime &&
           IsSamePlace(event.place, last.place);
}

void QuibButton::Press() {
    if (!IsActiveAndEnabled() || !IsInteractable() || locked) return;
    // Comes before the guard, so a vetoed press still flashes.
    DoStateTransition(SelectionStatePerformed, false);
    if (auto* guard = Get<PressGuard>(); guard && !guard->MayPress()) return;
    MakeCalls(onClick, *this);
    OnClick();
}

void QuibButton::TriggerPerformed() {
    if (IsInteractable()) DoStateTransition(SelectionStatePerformed, false);
}

void QuibButton::SetLocked(bool value) {
    if (locked == value) return;
    locked = value;
    auto& events = World::Current().Part<EventSystem>();
    if (locked && events.Selected() == &Owner()) events.Select(nullptr);
    DoStateTransition(State(), false);
}

/// Pointers press the button without selecting it.
void QuibButton::OnPointerDown(const PointerEvent& event) {
    // The mode is None just for the base class call and is restored right after, so the button
    // stays reachable by keys.
    const NavigationMode mode = std::exchange(navigation.mode, NavigationMode::None);
    UINavigationLoopSelectable::OnPointerDown(event);
    navigation.mode = mode;
    if (event.button == PointerButton::Left) OnQuibPointerDown(event);
}

void QuibButton::OnPointerUp(const PointerEvent& event) {
    UINavigationLoopSelectable::OnPointerUp(event);
    if (event.button == PointerButton::Left) OnQuibPointerUp(event);
}

void QuibButton::OnPointerClick(const PointerEvent& event) {
    if (event.button != PointerButton::Left || HasAppearedBetweenClicks(event)) return;
    auto& last = World::Current().Part<LastClick>();
    // Stored before Press, because a button that the press enables must get an enabledAt no
    // earlier than last.time to count as new. Ignored clicks don't get here and leave the record
    // as it was.
    last.button = this;
    last.time = World::Current().time.Exact(Clock::Unscaled);
    last.place = event.place;
    Press();
}

void QuibButton::OnSelect() {
    UINavigationLoopSelectable::OnSelect();
    ScrollToCenter(scrollDuration);
}

// The performed look wins over the locked one, and that over the standard states. Each path also
// refreshes the key label, here or in ShowLook.
void QuibButton::DoStateTransition(SelectionState state, bool instant) {
    if (!Owner().IsActiveInTree()) return;
    if (state == SelectionStatePerformed)
        return ShowLook(performedColor, performedSprite, performedTrigger, instant, Lasting::Flash);
    if (locked) return ShowLook(lockedColor, lockedSprite, lockedTrigger, instant, Lasting::Stay);
    UpdateInputLabel();
    UINavigationLoopSelectable::DoStateTransition(state, instant);
}

void QuibButton::ShowLook(const Color& color, const Ref<Sprite>& sprite, const std::string& trigger,
                          bool instant, Lasting lasting) {
    UpdateInputLabel();
    Show(color, sprite, trigger, instant);
    if (lasting == Lasting::Stay || transition == Transition::None) return;
    // A press during a flash starts the wait anew: with 0.1 s, presses at 0 and 0.06 s end the
    // look at 0.16 s.
    flash.Stop();
    // Animations return on their own; they only need the next trigger.
    if (transition == Transition::Animation)
        DoStateTransition(State(), false);
    else if (IsActiveAndEnabled() && IsInteractable())
        Start(EndFlash(), flash);
}

// Reads State() after the wait, so the button returns to the look that applies by then, for
// instance the locked one if it was locked meanwhile.
Routine QuibButton::EndFlash() {
    co_await Wait::ForUnscaledSeconds(performedDuration);
    DoStateTransition(State(), false);
}

void QuibButton::ResetTrigger(const std::string& trigger) {
    auto* animation = transition == Transition::Animation ? Get<AnimationTriggers>() : nullptr;
    if (animation) animation->ResetTrigger(trigger);
}

void QuibButton::UpdateInputLabel() {
    if (!inputLabel) return;
    const SelectionState state = State();
    // With alwaysShowInputLabel the virtual method isn't asked, so even a locked button keeps its
    // label unless it is disabled.
    inputLabel->SetActive(alwaysShowInputLabel ? state != SelectionState::Disabled
                                               : ShowInputLabelForState(state));
}

bool QuibButton::ShowInputLabelForState(SelectionState state) const {
    return !locked && state == SelectionState::Selected;
}

void QuibButton::ScrollToCenter(float duration) {
    auto* view = scrollOnSelection ? Owner().GetInParents<ScrollView>() : nullptr;
    if (view) ScrollToCenter(*view, Area(), duration < 0 ? scrollDuration : duration);
}

static void ScrollAlong(int axis, ScrollView& view, UiRect& target, float duration) {
    const char* property = axis == 0 ? "horizontalNormalizedPosition" : "verticalNormalizedPosition";
    const float position = QuibButton::GetCenterScrollPosition(view, target, axis);
    // Needed for the immediate case too, as a scroll still running would move the view away again.
    Animate::Stop(view, property);
    if (duration > 0)
        Animate::To(view, duration, property, position).Timing(TweenTiming::Menu);
    else
        view.SetNormalizedPosition(axis, position);
}

void QuibButton::ScrollToCenter(ScrollView& view, UiRect& target, float duration) {
    if (view.IsVertical()) ScrollToCenterVertical(view, target, duration);
    if (view.IsHorizontal()) ScrollToCenterHorizontal(view, target, duration);
}

void QuibButton::ScrollToCenterVertical(ScrollView& view, UiRect& target, float duration) {
    ScrollAlong(1, view, target, duration);
}

void QuibButton::ScrollToCenterHorizontal(ScrollView& view, UiRect& target, float duration) {
    ScrollAlong(0, view, target, duration);
}

float QuibButton::GetCenterScrollPosition(ScrollView& view, UiRect& target, int axis) {
    UiRect& viewport = view.Viewport();
    const Rect bounds = TransformBoundsTo(&target, viewport.Owner().transform);
    const float distance = viewport.LocalRect().Center()[axis] - bounds.Center()[axis];
    const float position = view.NormalizedPosition()[axis] - NormalizeScrollDistance(view, axis, distance);
    return std::max(0.0f, std::min(position, 1.0f));
}

}  // namespace quib
