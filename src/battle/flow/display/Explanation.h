#pragma once

#include "game/catalog/DialogueReference.h"

namespace quib {

class BattleLevel;

/// What "?" says in a level: its trick, or how the heroes attack together, once that has been explained.
/// Unset if there is nothing. A trick that is fun to discover can wait until the player asks again: after
/// "5-help" comes "5-help-more", if it exists, then the first again.
DialogueReference ExplanationOf(const BattleLevel* level, int timesAsked = 0);

}  // namespace quib
