#pragma once

#include "ui/buttons/HidableQuibButton.h"

namespace quib {

/// A button that can be marked as active, for the song that is playing or the current chapter.
class ActivatableQuibButton : public HidableQuibButton {
public:
    bool IsActive() const { return active; }
    void SetActive(bool value);
    /// The looks of a selected or locked button take precedence.
    bool ShouldBeActive() const { return active && State() != SelectionState::Selected && !IsLocked(); }

protected:
    void DoStateTransition(SelectionState state, bool instant) override;

private:
    Color activeColor{1, 0.66f, 0.66f, 1};
    Ref<Sprite> activeSprite;
    std::string activeTrigger = "Active";
    bool active = false;

    BOOST_DESCRIBE_CLASS(ActivatableQuibButton, (HidableQuibButton), (), (),
                         (activeColor, activeSprite, activeTrigger, active))
};

}  // namespace quib
