#pragma once

#include "battle/hud/buttons/BattleButton.h"

namespace quib {

/// Switches to the other hero, for players with keys. On a touchscreen you just touch the hero you want.
class UISwitchPlayerButton : public BattleButton {
protected:
    bool CanBeUsed() const override;
    std::string UnavailableReason() const override;
    void UpdateIcon() override;
    void OnClick() override;

private:
    Ref<Object> key;  // shows the key that does the same

    BOOST_DESCRIBE_CLASS(UISwitchPlayerButton, (BattleButton), (), (), (key))
};

}  // namespace quib
