#pragma once

#include "ui/buttons/ActivatableQuibButton.h"

namespace quib {

/// The button of a soundtrack piece. Up and down cycle through the pieces. Left and right lead to the given
/// controls only.
class UIOstButton : public ActivatableQuibButton {
public:
    void OnMove(MoveEvent& event) override;
    Selectable* FindSiblingButton(int direction) const;

private:
    Ref<Selectable> navigateLeft, navigateRight;

    BOOST_DESCRIBE_CLASS(UIOstButton, (ActivatableQuibButton), (), (), (navigateLeft, navigateRight))
};

}  // namespace quib
