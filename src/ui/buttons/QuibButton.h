#pragma once

#include "engine/events/Multicast.h"
#include "engine/ui/AuthoredCall.h"
#include "ui/navigation/UINavigationLoopSelectable.h"

namespace engine {
class ScrollView;
}

namespace quib {

/// The game's standard button. It flashes when pressed, can be locked, shows its key, and scrolls itself into
/// view. What it does is defined by small components beside it, derived from UIButtonBase, or in the file:
///
///     {"class": "QuibButton", "onClick": [{"target": "Menu/Book", "call": "TurnPage"}]}
class QuibButton : public UINavigationLoopSelectable, public PointerClickHandler, public SubmitHandler {
public:
    /// Only for a moment after a press.
    static constexpr auto SelectionStatePerformed = SelectionState(99);

    /// Triggers the button if it is usable and not locked.
    void Press();
    /// Flashes as if pressed, when the button's key has done the same thing elsewhere.
    void TriggerPerformed();
    bool IsButtonPressed() const { return State() == SelectionState::Pressed; }

    /// Locked buttons are visible but do nothing.
    bool IsLocked() const { return locked; }
    void SetLocked(bool value);

    Multicast<> OnClick;
    Multicast<const PointerEvent&> OnQuibPointerDown;  // left button or finger only
    Multicast<const PointerEvent&> OnQuibPointerUp;

    /// Scrolls the button to the middle of its list, if `scrollOnSelection` is set. Negative durations use
    /// the default.
    void ScrollToCenter(float duration);
    // The same for anything in a list.
    static void ScrollToCenter(ScrollView& view, UiRect& target, float duration);
    static void ScrollToCenterVertical(ScrollView& view, UiRect& target, float duration);
    static void ScrollToCenterHorizontal(ScrollView& view, UiRect& target, float duration);
    static float GetCenterScrollPosition(ScrollView& view, UiRect& target, int axis);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnSelect() override;
    void OnSubmit() override { Press(); }

protected:
    void OnEnabled() override;
    void DoStateTransition(SelectionState state, bool instant) override;
    virtual bool ShowInputLabelForState(SelectionState state) const;

    /// Shows a look beyond the standard selection states, for a moment or until the next change.
    enum class Lasting { Flash, Stay };
    void ShowLook(const Color& color, const Ref<Sprite>& sprite, const std::string& trigger, bool instant,
                  Lasting lasting);
    /// Cancels an animation trigger whose look no longer applies.
    void ResetTrigger(const std::string& trigger);

private:
    bool HasAppearedBetweenClicks(const PointerEvent& event) const;
    void UpdateInputLabel();
    Routine EndFlash();

    Ref<Object> inputLabel;             // shows the button's key
    bool alwaysShowInputLabel = false;  // rather than only while selected
    bool scrollOnSelection = false;
    float scrollDuration = 0.1f;
    float performedDuration = 0.1f;
    Color performedColor{0.66f, 0.66f, 0.66f, 1};
    Ref<Sprite> performedSprite;
    std::string performedTrigger = "Performed";
    bool locked = false;
    Color lockedColor{1, 0.66f, 0.66f, 1};
    Ref<Sprite> lockedSprite;
    std::string lockedTrigger = "Locked";
    std::vector<AuthoredCall> onClick;  // called before the listeners of OnClick
    RoutineHandle flash;
    double enabledAt = 0;  // in unscaled time

    BOOST_DESCRIBE_CLASS(QuibButton, (UINavigationLoopSelectable), (), (),
                         (inputLabel, alwaysShowInputLabel, scrollOnSelection, scrollDuration,
                          performedDuration, performedColor, performedSprite, performedTrigger, locked,
                          lockedColor, lockedSprite, lockedTrigger, onClick))
};

}  // namespace quib
