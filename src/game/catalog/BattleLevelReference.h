#pragma once

#include "engine/objects/Component.h"
#include "game/catalog/BattleLevel.h"

namespace quib {

/// Attaches a level to an object, such as the marker of a row on the bingo card.
class BattleLevelReference : public Component {
public:
    Ref<BattleLevel> battleLevel;

private:
    BOOST_DESCRIBE_CLASS(BattleLevelReference, (Component), (battleLevel), (), ())
};

}  // namespace quib
