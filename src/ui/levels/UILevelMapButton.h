#pragma once

#include "ui/buttons/HidableQuibButton.h"

namespace quib {

/// A button on the map of a chapter. Left and right follow the path, and from its start lead back to the
/// chapters. Up and down lead to buttons beside the path.
class UILevelMapButton : public HidableQuibButton, public CancelHandler {
public:
    /// Its position among the buttons on the map.
    virtual int ButtonOrder() const { return 0; }

    void OnMove(MoveEvent& event) override;
    void OnCancel() override;

    void MoveBack(MoveEvent& event);
    void MoveForward(MoveEvent& event);

private:
    void MoveAcross(MoveEvent& event);

    Ref<UILevelMapButton> navigateUp, navigateDown;  // null: the nearest

    BOOST_DESCRIBE_CLASS(UILevelMapButton, (HidableQuibButton), (), (), (navigateUp, navigateDown))
};

}  // namespace quib
