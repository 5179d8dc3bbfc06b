#pragma once

#include "battle/hud/buttons/BattleButton.h"

namespace quib {

/// The other hero's turn to be commanded, for keys. On a touchscreen you just touch the hero you want.
class UISwitchPlayerButton : public BattleButton {
protected:
    bool CanBeUsed() const override;
    std::string WhyNot() const override;
    void UpdateIcon() override;
    void OnClick() override;

private:
    Ref<Object> key;  // says which one does the same

    BOOST_DESCRIBE_CLASS(UISwitchPlayerButton, (BattleButton), (), (), (key))
};

}  // namespace quib
