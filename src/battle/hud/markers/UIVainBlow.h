#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// A hero is going to hit a boss, one of his parts or a monster, and that will do nothing to them.
class UIVainBlow : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(UIVainBlow, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
