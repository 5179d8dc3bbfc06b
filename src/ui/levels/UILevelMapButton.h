#pragma once

#include "ui/buttons/HidableQuibButton.h"

namespace quib {

/// Something on the map of a chapter. Keys walk along the map, and from its start back to the chapters.
class UILevelMapButton : public HidableQuibButton, public CancelHandler {
public:
    /// Its place among the others on the map.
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
