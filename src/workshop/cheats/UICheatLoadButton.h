#pragma once

#include "game/catalog/GameLoadReference.h"
#include "workshop/cheats/UICheatElement.h"

namespace quib {

/// Takes the game to a place.
class UICheatLoadButton : public UICheatElement {
protected:
    void OnClick() override;

private:
    GameLoadReference load;

    BOOST_DESCRIBE_CLASS(UICheatLoadButton, (UICheatElement), (), (), (load))
};

}  // namespace quib
