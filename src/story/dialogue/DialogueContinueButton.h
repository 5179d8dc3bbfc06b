#pragma once

#include "core/data/StoredDictionary.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"
#include "input/actions/InputHookup.h"

namespace quib {

/// Turns what the player presses into going on. It lies behind all else in the dialogues' menu, as large as
/// the screen, with a UiGraphic that catches pointers.
///
/// A finger or the mouse goes on when it is lifted soon, and skips the whole dialogue when it is held. Keys
/// and gamepads make the letters faster while they are held, and go on when these have come.
class DialogueContinueButton : public Component, public PointerDownHandler, public PointerUpHandler {
public:
    /// The next line is left only with the action of this name: it shows the player where it is.
    void UseSpecialAction(const std::string& name);
    bool HasSpecialContinue() const { return bool(special); }
    void ResetSpecialAction();

    /// While one of these lives, presses don't go on: something has to be seen to its end.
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

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    bool CanGoOn() const { return pauses == 0 && !special; }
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
    double HeldSeconds() const;

    // In seconds.
    float clickThresholdTime = 0.2f;  // a longer press is no click
    float overtimeThreshold = 1;      // until a held one skips
    ActionReference continueAction;
    ActionReference skip;      // goes on as well, and never waits
    ActionReference holdSkip;  // held, it skips the whole dialogue
    StoredDictionary<std::string, ActionReference> specialActions;

    InputHookup hookup;
    InputHookup specialHookup;
    Ref<InputAction> special;
    bool wasSpecialEnabled = false;
    int pauses = 0;
    Hold hold = Hold::None;
    double holdStart = 0;

    BOOST_DESCRIBE_CLASS(DialogueContinueButton, (Component), (), (),
                         (clickThresholdTime, overtimeThreshold, continueAction, skip, holdSkip,
                          specialActions))
};

}  // namespace quib
