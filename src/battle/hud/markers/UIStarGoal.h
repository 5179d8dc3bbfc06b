#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// A line with a star on the note is about this monster: ending the level before loses that star, so the sign
/// hops when that may come soon. While he is about to be struck, the sign for that is enough.
class UIStarGoal : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(UIStarGoal, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
