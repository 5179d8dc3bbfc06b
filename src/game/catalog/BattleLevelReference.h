#pragma once

#include "engine/objects/Component.h"
#include "game/catalog/BattleLevel.h"

namespace quib {

/// Names a level for code that finds this object, such as the mark of a row on the bingo card.
class BattleLevelReference : public Component {
public:
    Ref<BattleLevel> battleLevel;

private:
    BOOST_DESCRIBE_CLASS(BattleLevelReference, (Component), (battleLevel), (), ())
};

}  // namespace quib
