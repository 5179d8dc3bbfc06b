#pragma once

#include "ui/buttons/HidableQuibButton.h"

namespace quib {

/// A button on the map of a chapter. Left and right follow the order on the map, and from its start lead back
/// to the chapters. Up and down lead to the given buttons.
class UILevelMapButton : public HidableQuibButton, public CancelHandler {
public:
    /// Its position among the buttons on the map.
    virtual int ButtonOrder() const { return 0; }

    void OnMove(MoveEvent& event) override;
    void OnCancel() override;

    void MoveBack(MoveEvent& event);
    void MoveForward(MoveEvent& event);

private:
    Ref<UILevelMapButton> navigateUp, navigateDown;

    BOOST_DESCRIBE_CLASS(UILevelMapButton, (HidableQuibButton), (), (), (navigateUp, navigateDown))
};

}  // namespace quib
