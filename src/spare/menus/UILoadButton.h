#pragma once

#include "game/catalog/GameLoadReference.h"
#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// Takes the game to a place.
class UILoadButton : public UIButtonBase {
protected:
    void OnClick() override;

private:
    GameLoadReference load;

    BOOST_DESCRIBE_CLASS(UILoadButton, (UIButtonBase), (), (), (load))
};

}  // namespace quib
