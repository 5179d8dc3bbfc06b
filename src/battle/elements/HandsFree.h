#pragma once

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "engine/routines/Waits.h"

namespace quib {

/// Await this before you explain something: until the player has put down the hero in hand, or has led him to
/// where he should stand.
inline auto HandsFree() {
    return While([] {
        const Battleground* battle = Battleground::Main();
        return battle && battle->Commander() && battle->Commander()->IsLeading();
    });
}

}  // namespace quib
