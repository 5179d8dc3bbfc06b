#pragma once

#include <boost/describe/enum.hpp>

#include "workshop/cheats/UICheatElement.h"

namespace quib {

class PlayerElement;

/// Triggers a cheat in the battle, and closes the menus.
class UICheatBattleButton : public UICheatElement {
public:
    enum class Cheat { None, EndLevel, EndChapter, HealPlayer, KillPlayer, PowerupPlayer };
    BOOST_DESCRIBE_NESTED_ENUM(Cheat, None, EndLevel, EndChapter, HealPlayer, KillPlayer, PowerupPlayer)

protected:
    void OnClick() override;

private:
    static void Do(Cheat cheat, PlayerElement& hero);

    Cheat cheat = Cheat::None;

    BOOST_DESCRIBE_CLASS(UICheatBattleButton, (UICheatElement), (), (), (cheat))
};

}  // namespace quib
