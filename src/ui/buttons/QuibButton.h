#pragma once

#include "engine/events/Multicast.h"
#include "engine/ui/AuthoredCall.h"
#include "ui/navigation/UINavigationLoopSelectable.h"

namespace engine {
class ScrollView;
}

namespace quib {

/// The button of the game. It flashes when it fires, can be locked, shows the key that presses it and scrolls
/// to where it can be seen. What it does is written in small components beside it, which derive from
/// UIButtonBase, or in the file:
///
///     {"class": "QuibButton", "onClick": [{"target": "Menu/Book", "call": "TurnPage"}]}
class QuibButton : public UINavigationLoopSelectable, public PointerClickHandler, public SubmitHandler {
public:
    /// For the short time after it has fired.
    static constexpr auto SelectionStatePerformed = SelectionState(99);

    /// Does what it is there for, if it can be used and isn't locked.
    void Press();
    /// Flashes as if it had fired: its key does the same elsewhere.
    void TriggerPerformed();
    bool IsButtonPressed() const { return State() == SelectionState::Pressed; }

    /// It can be seen, and does nothing.
    bool IsLocked() const { return locked; }
    void SetLocked(bool value);

    Multicast<> OnClick;
    Multicast<const PointerEvent&> OnQuibPointerDown;  // with the left button or a finger
    Multicast<const PointerEvent&> OnQuibPointerUp;

    /// Brings it to the middle of the list in which it lies, if it does that when it is selected, too. Below
    /// 0 it takes as long as then.
    void ScrollToCenter(float duration);
    // The same for anything that lies in a list.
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
    void DoStateTransition(SelectionState state, bool instant) override;
    virtual bool ShowInputLabelForState(SelectionState state) const;

    /// Shows a look that the state of the control doesn't have by itself, for a moment or until something
    /// changes.
    enum class Lasting { Flash, Stay };
    void ShowLook(const Color& color, const Ref<Sprite>& sprite, const std::string& trigger, bool instant,
                  Lasting lasting);
    /// For animations that wait for a look which is over.
    void ResetTrigger(const std::string& trigger);

private:
    void UpdateInputLabel();
    Routine EndFlash();

    Ref<Object> inputLabel;             // shows what presses it
    bool alwaysShowInputLabel = false;  // and not only while it is selected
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
    std::vector<AuthoredCall> onClick;  // come before the listeners
    RoutineHandle flash;

    BOOST_DESCRIBE_CLASS(QuibButton, (UINavigationLoopSelectable), (), (),
                         (inputLabel, alwaysShowInputLabel, scrollOnSelection, scrollDuration,
                          performedDuration, performedColor, performedSprite, performedTrigger, locked,
                          lockedColor, lockedSprite, lockedTrigger, onClick))
};

}  // namespace quib
