/*
 * Turns pointer presses, actions and holds into calls on the DialogueSystem. The pointer and the
 * holdSkip action share one hold, which belongs to whichever began it: StartHold notes the time
 * and whether skipping is possible, OnFrame shows the progress, and EndHold stops the dialogue or
 * drops the attempt. The continue and skip actions must pass CanContinue, which refuses them while
 * a Pause lives or a special action is enabled. Disabling the component drops the hold, the
 * hookups and the special actions.
 */
#include "story/dialogue/DialogueContinueButton.h"

#include <algorithm>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "input/InputManager.h"
#include "story/dialogue/DialogueSystem.h"

namespace quib {

REGISTER_COMPONENT(DialogueContinueButton)

static DialogueSystem& System() {
    return *Ref(DialogueSystem::Instance());
}

void DialogueContinueButton::OnEnabled() {
    hookup.Connect(continueAction, "continue")
        .ToPerformed(this, &DialogueContinueButton::ContinuePerformed)
        .ToCanceled(this, &DialogueContinueButton::ContinueCanceled);
    hookup.Connect(skip, "skip").ToPerformed(this, &DialogueContinueButton::SkipPerformed);
    hookup.Connect(holdSkip, "holdSkip")
        .ToStarted(this, &DialogueContinueButton::HoldStarted)
        .ToPerformed(this, &DialogueContinueButton::HoldPerformed)
        .ToCanceled(this, &DialogueContinueButton::HoldCanceled);
}

void DialogueContinueButton::OnDisabled() {
    hookup.Clear();
    ResetSpecialAction();
    hold = Hold::None;
    EndSkipping(false);
    // The system may already be gone here, so this asks for the instance instead of using
    // System(), which dereferences it unchecked.
    if (DialogueSystem* system = DialogueSystem::Instance()) system->ResetSpeedUp();
}

// Pointers

void DialogueContinueButton::OnPointerDown(const PointerEvent& event) {
    if (event.button == PointerButton::Left) StartHold(Hold::Pointer);
}

void DialogueContinueButton::OnPointerUp(const PointerEvent& event) {
    // Only the pointer that began the hold may end it. After OnFrame has completed a skip, hold is
    // None, so the late release doesn't continue whatever came next.
    if (hold != Hold::Pointer || event.button != PointerButton::Left) return;
    // With a threshold of 0.2, a release after 0.15 seconds continues, while one after 0.5 seconds
    // only cancels the hold.
    const bool isClick = HeldSeconds() < clickThresholdTime;
    EndHold(false);
    if (!isClick || pauses > 0) return;
    System().ResetSpeedUp();
    System().ContinueButton(DialogueSystem::Press::RespectsInputLock);
}

// Keys and gamepads

void DialogueContinueButton::ContinuePerformed(const ActionEvent&) {
    if (!CanContinue()) return;
    System().SpeedUp();
    const DialogueWindow* window = System().ActiveWindow();
    // While letters are still being typed, the press only speeds them up. Without a window the
    // call is still made, because ContinueButton may have planned actions to run.
    if (!window || !window->IsTyping()) System().ContinueButton(DialogueSystem::Press::RespectsInputLock);
}

// Doesn't ask CanContinue, so the speed also drops when a pause began while the key was down.
void DialogueContinueButton::ContinueCanceled(const ActionEvent&) {
    System().ResetSpeedUp();
}

void DialogueContinueButton::SkipPerformed(const ActionEvent&) {
    if (!CanContinue()) return;
    System().ResetSpeedUp();
    System().ContinueButton(DialogueSystem::Press::IgnoresInputLock);
}

void DialogueContinueButton::HoldStarted(const ActionEvent&) {
    StartHold(Hold::Key);
}

void DialogueContinueButton::HoldPerformed(const ActionEvent&) {
    // The action itself decides when a key was held long enough; OnFrame applies overtimeThreshold
    // to pointers only.
    if (hold == Hold::Key) EndHold(true);
}

void DialogueContinueButton::HoldCanceled(const ActionEvent&) {
    if (hold == Hold::Key) EndHold(false);
}

// Holding

double DialogueContinueButton::HeldSeconds() const {
    return World::Current().time.Exact(Clock::Unscaled) - holdStart;
}

void DialogueContinueButton::StartHold(Hold by) {
    if (hold != Hold::None) return;
    hold = by;
    holdStart = World::Current().time.Exact(Clock::Unscaled);
    // Decided once per hold: one that begins while skipping is impossible never turns into a skip,
    // even if it becomes possible meanwhile.
    isSkipping = System().CanSkip();
    if (InputManager* input = InputManager::Main(); input && isSkipping)
        input->TriggerSkipHoldBegin(overtimeThreshold);
}

void DialogueContinueButton::OnFrame() {
    if (!isSkipping) return;
    // The hold itself goes on, so that OnPointerUp still handles the release.
    if (!System().CanSkip()) return EndSkipping(false);  // the player has to answer, say
    const double seconds = HeldSeconds();
    if (hold == Hold::Pointer && seconds >= overtimeThreshold) return EndHold(true);
    DialogueWindow* window = System().ActiveWindow();
    // Progress stays hidden for the length of a click, so short presses don't make it flash. At
    // 0.5 of 1 second it shows 0.5.
    if (window && seconds >= clickThresholdTime) window->ShowHoldProgress(float(seconds) / overtimeThreshold);
}

void DialogueContinueButton::EndHold(bool isSkipped) {
    hold = Hold::None;
    // Has to be worked out before EndSkipping, which clears isSkipping.
    const bool succeeds = isSkipped && isSkipping && System().CanSkip();
    EndSkipping(succeeds);
    if (succeeds) System().StopDialog();
}

/// Everybody who was told that it has begun also hears that it is over.
void DialogueContinueButton::EndSkipping(bool success) {
    // Clearing the flag here makes further calls in the same hold do nothing, so the end is
    // reported once at most.
    if (!std::exchange(isSkipping, false)) return;
    const DialogueSystem* system = DialogueSystem::Instance();
    if (DialogueWindow* window = system ? system->ActiveWindow() : nullptr) window->ShowHoldProgress(0);
    if (InputManager* input = InputManager::Main()) input->TriggerSkipHoldEnd(success);
}

// Special actions

void DialogueContinueButton::UseSpecialAction(const std::string& name) {
    const ActionReference* action = specialActions.Find(name);
    if (!Check(action, "DialogueContinueButton: No special continue action named '{0}' registered", name))
        return;
    InputAction* resolved = action->Resolve();
    // An action that is already in the list isn't connected again, even under another name.
    if (!Check(resolved, "DialogueContinueButton: Special continue action named '{0}' has no action defined",
               name) ||
        std::ranges::find(enabledSpecialActions, resolved, &SpecialAction::action) !=
            enabledSpecialActions.end())
        return;
    // The earlier state has to be noted before the action is enabled, since ResetSpecialAction
    // disables only what was off before.
    enabledSpecialActions.push_back({resolved, resolved->IsEnabled()});
    resolved->SetEnabled(true);
    specialHookup.Connect(*action, name).ToPerformed(this, &DialogueContinueButton::SpecialPerformed);
}

void DialogueContinueButton::SpecialPerformed(const ActionEvent&) {
    // Checks the pauses alone: CanContinue refuses whenever a special action is enabled, which
    // would block this very press.
    if (pauses > 0) return;
    System().ResetSpeedUp();
    System().ContinueButton(DialogueSystem::Press::IgnoresInputLock, DialogueSystem::Typing::IsCutShort);
}

void DialogueContinueButton::ResetSpecialAction() {
    specialHookup.Clear();
    for (const SpecialAction& one : std::exchange(enabledSpecialActions, {}))
        if (one.action && !one.wasEnabled) one.action->SetEnabled(false);
}

}  // namespace quib
