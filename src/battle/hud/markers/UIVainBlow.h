#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// A hero is going to hit a boss, or one of his parts, and that will do nothing to him.
class UIVainBlow : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(UIVainBlow, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
