#pragma once

#include "battle/grid/buffs/StunBuff.h"
#include "battle/hud/markers/UIAboveHeadBuffIcon.h"

namespace quib {

/// The element sits out its next turn.
class UIMonsterStunned : public UIAboveHeadBuffIcon<StunBuff> {
    BOOST_DESCRIBE_CLASS(UIMonsterStunned, (UIAboveHeadElement), (), (), (buffOnMainPlayer))
};

}  // namespace quib
