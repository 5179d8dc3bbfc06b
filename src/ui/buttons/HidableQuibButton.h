#pragma once

#include "ui/buttons/QuibButton.h"

namespace quib {

/// A button that can hide what it stands for, while still showing that there is something.
class HidableQuibButton : public QuibButton {
public:
    bool IsHidden() const { return hidden; }
    void SetHidden(bool value);

protected:
    void DoStateTransition(SelectionState state, bool instant) override;
    bool ShowInputLabelForState(SelectionState state) const override;

private:
    Color hiddenColor{1, 0.66f, 0.66f, 1};
    Ref<Sprite> hiddenSprite;
    std::string hiddenTrigger = "Hidden";
    bool hidden = false;

    BOOST_DESCRIBE_CLASS(HidableQuibButton, (QuibButton), (), (),
                         (hiddenColor, hiddenSprite, hiddenTrigger, hidden))
};

}  // namespace quib
