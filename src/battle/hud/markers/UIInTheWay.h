#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

class PlayerElement;

/// Shown above a hero who stands between the selected hero and a monster that he would hit otherwise.
class UIInTheWay : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    static bool IsBetween(PlayerElement& hero, PlayerElement& attacker);

    BOOST_DESCRIBE_CLASS(UIInTheWay, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
