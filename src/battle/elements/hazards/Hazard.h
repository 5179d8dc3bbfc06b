#pragma once

#include <span>

#include "battle/grid/attacks/DamageType.h"
#include "engine/references/Ref.h"

namespace quib {
class AttackReactions;
class Cell;
class CellElement;
}  // namespace quib

/// What traps, mines and turrets have in common.
namespace quib::Hazard {

/// Shows what it will hit, and how hard, instead of what it showed before.
void MarkCells(CellElement& hazard, std::span<Cell* const> cells, int damage, DamageType damageType);

/// Hits all who are there, friend and foe, except itself.
void StrikeCell(CellElement& hazard, const Cell& cell, int damage, DamageType damageType,
                Ref<AttackReactions> waitOnCoroutines = {});

}  // namespace quib::Hazard
