#pragma once

#include "battle/hud/BattleButton.h"

namespace quib {

/// The other hero's turn to be commanded.
class UISwitchPlayerButton : public BattleButton {
protected:
    bool CanBeUsed() const override;
    void OnClick() override;

private:
    BOOST_DESCRIBE_CLASS(UISwitchPlayerButton, (BattleButton), (), (), ())
};

}  // namespace quib
