#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

class PlayerElement;

/// The hero whom the player leads would hit a monster if the other one, above whom this is, didn't stand
/// between them.
class UIInTheWay : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    static bool IsBetween(PlayerElement& hero, PlayerElement& attacker);

    Ref<Object> sign;  // goes with his ghost

    BOOST_DESCRIBE_CLASS(UIInTheWay, (UIAboveHeadElement), (), (), (sign))
};

}  // namespace quib
