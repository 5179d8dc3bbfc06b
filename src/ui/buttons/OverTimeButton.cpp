/*
 * Turns a held pointer or gamepad action into one timed hold. Begin records who holds and for how
 * long, OnFrame measures it against the unscaled clock, and End closes it, either with success or
 * with a hint. InputManager is told of the begin and the end, so other components can show the
 * hold. The isHeld flag lets one hold run at a time and makes a second End do nothing, as when
 * OnFrame and the action both report completion.
 */
#include "ui/buttons/OverTimeButton.h"

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiImage.h"
#include "input/InputManager.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(OverTimeButton)

static double ClockTime() {
    return World::Current().time.Exact(Clock::Unscaled);
}

void OverTimeButton::OnEnabled() {
    lastHoldUnscaledTime = ClockTime();
    HideScreenCenter(0);
    if (gamepadSkip.IsAssigned())
        hookup.Connect(gamepadSkip, "gamepadSkip")
            .ToStarted(this, &OverTimeButton::HoldStarted)
            .ToPerformed(this, &OverTimeButton::HoldPerformed)
            .ToCanceled(this, &OverTimeButton::HoldCanceled);
}

void OverTimeButton::OnDisabled() {
    hookup.Clear();
    // Has to come before Clean, which clears isHeld. End isn't used here because it would start
    // the hint.
    if (InputManager* input = InputManager::Main(); input && isHeld) input->TriggerSkipHoldEnd(false);
    Clean();
    if (hint) hint->SetActive(false);
}

void OverTimeButton::OnPointerDown(const PointerEvent& event) {
    if (event.button == PointerButton::Left) Begin(timePressed, event.pointer);
}

void OverTimeButton::OnPointerUp(const PointerEvent& event) {
    if (event.button == PointerButton::Left) LetGo(event.pointer);
}

void OverTimeButton::HoldStarted(const ActionEvent& event) {
    const auto* hold = event.action.GetInteraction<HoldInteraction>();
    Begin(hold ? hold->duration : timePressed, {});
}

void OverTimeButton::Begin(float seconds, std::optional<int> pointer) {
    if (isHeld) return;
    isHeld = true;
    holder = pointer;
    heldSince = ClockTime();
    // Set before ShowScreenCenter, whose default duration is this value: a 2 s hold dims the
    // screen over 2 s.
    currentTimePressed = seconds;
    ShowScreenCenter();
    if (InputManager* input = InputManager::Main()) input->TriggerSkipHoldBegin(seconds);
}

/// A mouse that rests on the button leaves it when a finger touches the screen.
void OverTimeButton::LetGo(std::optional<int> pointer) {
    // A key has an empty holder, which equals the empty argument from HoldCanceled. Pointer 1
    // leaving doesn't end a hold by pointer 0.
    if (pointer == holder) End(false);
}

void OverTimeButton::OnFrame() {
    if (!isHeld) return;
    lastHoldUnscaledTime = ClockTime();
    const float part = float(ClockTime() - heldSince) / currentTimePressed;
    if (slider) slider->SetFillAmount(part);
    if (part >= 1) End(true);
}

void OverTimeButton::End(bool success) {
    if (!isHeld) return;
    // Clears isHeld before anyone is told, so a listener that disables the button doesn't make
    // OnDisabled report a second end.
    Clean();
    if (InputManager* input = InputManager::Main()) input->TriggerSkipHoldEnd(success);
    if (success) return onPressedOverSeconds();
    hinting.Stop();
    if (hint) Start(ShowHint(), hinting);
}

Routine OverTimeButton::ShowHint() {
    hint->SetActive(true);
    Animate::FromTo(*hint, 0.25f, "localScale", glm::vec3(0.5f, 0.5f, 1), glm::vec3(1))
        .Timing(TweenTiming::Menu)
        .Ease(EasingType::Back, EasingDirection::Out);
    co_await Wait::ForUnscaledSeconds(1.6f);
    hint->SetActive(false);
}

void OverTimeButton::Clean() {
    isHeld = false;
    if (slider) slider->SetFillAmount(0);
    HideScreenCenter(0);
}

void OverTimeButton::FadeScreenCenter(float alpha, float duration) {
    if (!screenCenterIndication) return;
    // A fade still running would go on overwriting the new alpha.
    Animate::Stop(*screenCenterIndication, "alpha");
    if (duration < 0) duration = currentTimePressed;
    if (duration == 0) return screenCenterIndication->SetAlpha(alpha);
    Animate::To(*screenCenterIndication, duration, "alpha", alpha).Timing(TweenTiming::Menu);
}

}  // namespace quib
