#pragma once

#include "ui/buttons/ActivatableQuibButton.h"

namespace quib {

/// The button of a piece of music. Up and down lead through the pieces, round and round, left and right to
/// the given neighbors, or to the nearest control if they can't be used.
class UIOstButton : public ActivatableQuibButton {
public:
    void OnMove(MoveEvent& event) override;
    Selectable* FindSiblingButton(int direction) const;

private:
    Ref<Selectable> navigateLeft, navigateRight;

    BOOST_DESCRIBE_CLASS(UIOstButton, (ActivatableQuibButton), (), (), (navigateLeft, navigateRight))
};

}  // namespace quib
