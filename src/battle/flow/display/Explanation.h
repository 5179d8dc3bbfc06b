#pragma once

#include "game/catalog/DialogueReference.h"

namespace quib {

class BattleLevel;

/// What "?" says in a level: its trick, or how the heroes strike together, once that has been said. Unset if
/// there is nothing. A trick that is a joy to find can wait until one asks again: after "5-help" comes
/// "5-help-more", if there is one, and then the first again.
DialogueReference ExplanationOf(const BattleLevel* level, int timesAsked = 0);

}  // namespace quib
