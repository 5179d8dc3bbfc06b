#pragma once

#include "battle/hud/buttons/BattleButton.h"

namespace quib {

/// Takes back what was planned last.
class UIResetPlayerButton : public BattleButton {
protected:
    bool CanBeUsed() const override;
    std::string WhyNot() const override { return "NothingToTakeBack"; }
    void OnClick() override;

private:
    BOOST_DESCRIBE_CLASS(UIResetPlayerButton, (BattleButton), (), (), ())
};

}  // namespace quib
