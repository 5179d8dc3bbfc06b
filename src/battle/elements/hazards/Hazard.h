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

/// Marks the cells it will hit, coloured by the damage. Replaces its previous marks.
void MarkCells(CellElement& hazard, std::span<Cell* const> cells, int damage, DamageType damageType);

/// Hits everyone in the cell, friend and foe, except the hazard itself.
void StrikeCell(CellElement& hazard, const Cell& cell, int damage, DamageType damageType,
                Ref<AttackReactions> waitOnCoroutines = {});

}  // namespace quib::Hazard
