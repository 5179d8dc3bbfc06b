#pragma once

#include "game/catalog/GameLoadReference.h"
#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// Loads a place in the game.
class UILoadButton : public UIButtonBase {
protected:
    void OnClick() override;

private:
    GameLoadReference load;

    BOOST_DESCRIBE_CLASS(UILoadButton, (UIButtonBase), (), (), (load))
};

}  // namespace quib
