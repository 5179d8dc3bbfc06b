#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// Marks a monster that has to be beaten for a star on the note. Hops when the level may end soon, since the
/// star would then be lost.
class UIStarGoal : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(UIStarGoal, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
