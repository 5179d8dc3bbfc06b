#pragma once

#include <vector>

#include "engine/fields/StoredDictionary.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"
#include "input/actions/InputHookup.h"

namespace quib {

/// Turns the player's presses into continuing or skipping a dialogue. Lies behind everything else in the
/// dialogue menu and fills the screen, with a UiGraphic that catches pointers.
///
/// A short press of a finger or the mouse continues, and a long one skips the whole dialogue. Keys and
/// gamepads speed up the letters while held, and continue once the line is complete.
class DialogueContinueButton : public Component, public PointerDownHandler, public PointerUpHandler {
public:
    /// Until it is reset, only this action and others named so continue the dialogue. Teaches the player
    /// where their buttons are.
    void UseSpecialAction(const std::string& name);
    bool HasSpecialContinue() const { return !enabledSpecialActions.empty(); }
    void ResetSpecialAction();

    /// Keeps presses from continuing the dialogue during its lifetime, so that something can finish playing.
    class Pause {
    public:
        explicit Pause(DialogueContinueButton& button) : button(&button) { ++button.pauses; }
        Pause(const Pause&) = delete;
        ~Pause() {
            if (button) --button->pauses;
        }

    private:
        Ref<DialogueContinueButton> button;
    };

    bool IsPaused() const { return pauses > 0; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    struct SpecialAction {
        Ref<InputAction> action;
        bool wasEnabled;
    };

    bool CanContinue() const { return pauses == 0 && !HasSpecialContinue(); }
    void ContinuePerformed(const ActionEvent&);
    void ContinueCanceled(const ActionEvent&);
    void SkipPerformed(const ActionEvent&);
    void HoldStarted(const ActionEvent&);
    void HoldPerformed(const ActionEvent&);
    void HoldCanceled(const ActionEvent&);
    void SpecialPerformed(const ActionEvent&);

    enum class Hold { None, Pointer, Key };
    void StartHold(Hold by);
    void EndHold(bool isSkipped);
    void EndSkipping(bool success);
    double HeldSeconds() const;

    // In seconds.
    float clickThresholdTime = 0.2f;  // longer presses don't count as clicks
    float overtimeThreshold = 1;      // until holding skips the dialogue
    ActionReference continueAction;
    ActionReference skip;      // continues too, ignoring the input lock
    ActionReference holdSkip;  // skips the whole dialogue when held
    StoredDictionary<std::string, ActionReference> specialActions;

    InputHookup hookup;
    InputHookup specialHookup;
    std::vector<SpecialAction> enabledSpecialActions;
    int pauses = 0;
    Hold hold = Hold::None;
    bool isSkipping = false;  // the dialogue could be skipped when the hold began, and still can
    double holdStart = 0;

    BOOST_DESCRIBE_CLASS(DialogueContinueButton, (Component), (), (),
                         (clickThresholdTime, overtimeThreshold, continueAction, skip, holdSkip,
                          specialActions))
};

}  // namespace quib
