#pragma once

#include "game/catalog/DialogueReference.h"

namespace quib {

class BattleLevel;

/// What "?" says in a level, one after the other: its trick, and how the heroes attack together, once that
/// has been explained. Unset if there is nothing. A trick that is fun to discover can wait until the player
/// asks again: "5-help-more" comes after "5-help".
DialogueReference ExplanationOf(const BattleLevel* level, int timesAsked = 0);

}  // namespace quib
