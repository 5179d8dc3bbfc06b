#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// He is what a line with a star on the note is about: whoever ends the level before loses that star, so it
/// hops when that may come soon.
class UIStarGoal : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(UIStarGoal, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
