#pragma once

#include "ui/buttons/HidableQuibButton.h"

namespace quib {

/// Something on the map of a chapter. Left and right lead along its way, and from the start back to the
/// chapters; what lies beside the way is reached in its own direction.
class UILevelMapButton : public HidableQuibButton, public CancelHandler {
public:
    /// Its place among the others on the map.
    virtual int ButtonOrder() const { return 0; }

    void OnMove(MoveEvent& event) override;
    void OnCancel() override;

    void MoveBack(MoveEvent& event);
    void MoveForward(MoveEvent& event);

private:
    void MoveAcross(MoveEvent& event);

    Ref<UILevelMapButton> navigateUp, navigateDown;  // none: the nearest

    BOOST_DESCRIBE_CLASS(UILevelMapButton, (HidableQuibButton), (), (), (navigateUp, navigateDown))
};

}  // namespace quib
