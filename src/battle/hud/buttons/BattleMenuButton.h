#pragma once

#include "ui/menus/MenuButton.h"

namespace quib {

/// Opens the menu, but only while the player plans: no other part of a turn can be paused.
class BattleMenuButton : public MenuButton {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(BattleMenuButton, (MenuButton), (), (), ())
};

}  // namespace quib
