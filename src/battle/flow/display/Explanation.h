#pragma once

#include "game/catalog/DialogueReference.h"

namespace quib {

class BattleLevel;

/// What "?" says in a level: its trick, or how the heroes strike together, once that has been said. Unset if
/// there is nothing.
DialogueReference ExplanationOf(const BattleLevel* level);

}  // namespace quib
