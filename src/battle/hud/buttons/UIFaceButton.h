#pragma once

#include "battle/hud/buttons/BattleButton.h"

namespace quib {

class PlayerElement;

/// Wakes the hero whose face it is. One who is awake already hops.
class UIFaceButton : public BattleButton {
protected:
    bool CanBeUsed() const override;
    std::string UnavailableReason() const override;
    void OnClick() override;

private:
    PlayerElement* Hero() const;

    bool isGuest = false;

    BOOST_DESCRIBE_CLASS(UIFaceButton, (BattleButton), (), (), (isGuest))
};

}  // namespace quib
