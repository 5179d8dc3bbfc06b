#pragma once

#include "battle/grid/sleep/AlertMark.h"
#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// The heroes' plans will wake this monster, or a mine has noticed them.
class UIMonsterExclamation : public UIAboveHeadElement, public AlertMark {
public:
    void SetShouldBeVisible(bool value) override { UIAboveHeadElement::SetShouldBeVisible(value); }

private:
    BOOST_DESCRIBE_CLASS(UIMonsterExclamation, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
