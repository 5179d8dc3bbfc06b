#pragma once

#include "game/catalog/GameLoadReference.h"
#include "workshop/cheats/UICheatElement.h"

namespace quib {

/// Loads a place in the game.
class UICheatLoadButton : public UICheatElement {
protected:
    void OnClick() override;

private:
    GameLoadReference load;

    BOOST_DESCRIBE_CLASS(UICheatLoadButton, (UICheatElement), (), (), (load))
};

}  // namespace quib
