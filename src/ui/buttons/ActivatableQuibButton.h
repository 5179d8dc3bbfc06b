#pragma once

#include "ui/buttons/HidableQuibButton.h"

namespace quib {

/// A button that can show that what it stands for is going on: the song that plays, the chosen chapter.
class ActivatableQuibButton : public HidableQuibButton {
public:
    bool IsActive() const { return active; }
    void SetActive(bool value);
    /// The selection is more important to see, and so is the lock.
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
