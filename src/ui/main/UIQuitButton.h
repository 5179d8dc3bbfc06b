#pragma once

#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// Ends the game.
class UIQuitButton : public UIButtonBase {
protected:
    void OnClick() override;

private:
    BOOST_DESCRIBE_CLASS(UIQuitButton, (UIButtonBase), (), (), ())
};

}  // namespace quib
