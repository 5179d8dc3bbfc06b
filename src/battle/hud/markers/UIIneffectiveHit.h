#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// Shown when a hero is going to hit a boss, one of his parts or a monster, without any effect. Also shown
/// when he won't strike it because he is hidden.
class UIIneffectiveHit : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(UIIneffectiveHit, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
