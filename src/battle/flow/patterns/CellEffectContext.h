#pragma once

#include <memory>
#include <set>

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/flow/patterns/ActionPattern.h"
#include "battle/grid/elements/MovingElement.h"

namespace quib {

class CollectedDamage;

/// The component on which effects of this element play.
Component& EffectComponentOf(MovingElement& element);

/// One cell of a planned attack, with everything its effect needs to look around, mark cells and strike.
struct AbstractCellEffect::Context {
    virtual ~Context() = default;

    Cell* GridCell() const { return CellAt(coords); }
    /// Index 0 is this cell.
    glm::ivec2 CoordsOnLine(int index) const { return coords + index * direction; }
    Cell* CellAt(glm::ivec2 place) const;
    /// Effects check this after every wait: an attacker who has died of his own attack strikes no more.
    bool IsAttackerOnGrid() const { return element && element->MainCell(); }

    // What blocks the attack, and what it would hit. Beyond the edge everything is blocked.

    /// Checks the line from the attack's origin.
    BlockResult CheckBlocked(Blocking blockedBy, DamageType damageType) const;
    BlockResult CheckBlocked(Blocking blockedBy, DamageType damageType, glm::ivec2 place, Cell& from) const;

    // Whether a target was found, and whether that is a reason to attack. Also sets `hasTarget`.

    EffectCheckResult CheckTarget(BlockResult found);
    /// Checks only this cell, whatever is in between.
    EffectCheckResult CheckTarget(Blocking blockedBy, DamageType damageType);
    EffectCheckResult CheckTarget(Blocking blockedBy, DamageType damageType, Cell& target);

    // Hits, or stores the hit if the attack collects its damage. Empty if there is nothing to wait for.

    Routine DamageCell(Cell* target, int damage, DamageType damageType) const;
    Routine DamageTarget(CellElement& target, int damage, DamageType damageType) const;

    /// Shows a random one of these templates, if there are any.
    void ShowOneOf(const std::vector<Ref<Object>>& templates, glm::ivec2 place) const;

    // The marks belong to the attacker. Without a `place` they are in this cell.

    void AddMark(int damage, DamageType damageType, glm::ivec2 along = {0, 0}) const;
    void AddMark(glm::ivec2 place, int damage, DamageType damageType, glm::ivec2 along = {0, 0}) const;
    /// A mark without a number.
    void AddAssistMark(DamageType damageType, glm::ivec2 along = {0, 0}) const;
    void AddAssistMark(glm::ivec2 place, DamageType damageType, glm::ivec2 along = {0, 0}) const;
    void AddMark(glm::ivec2 place, const Marking& marking) const;

    Ref<MovingElement> element;  // the attacker
    Ref<ActionPattern> pattern;
    Ref<Grid> grid;
    ActionPatternCell cell;
    glm::ivec2 unshiftedCoords{0};
    glm::ivec2 coords{0};  // the current cell: the pattern may have been shifted back
    glm::ivec2 direction{0};
    Ref<Cell> blockingOrigin;  // the starting point of the aiming line
    bool markInDisabledCells = false;
    bool hasTarget = false;
    bool forceIncidental = false;                    // counts as a reason to attack in any case
    std::shared_ptr<CollectedDamage> damageTargets;  // of the attack, if this cell adds to it
    std::set<const CellElement*>* struck = nullptr;  // if set, collects who would be hit; nothing is shown

private:
    CellElement::DisabledCells Disabled() const {
        return markInDisabledCells ? CellElement::DisabledCells::Check
                                   : CellElement::DisabledCells::BlockNothing;
    }
    void NoteStruck(glm::ivec2 place, const Marking& marking) const;
    void Strike(CellElement& target, int damage, DamageType damageType, AttackReactions& reactions) const;
};

/// For effects along a line: also stores how far they reach.
struct AbstractCellEffect::DistanceContext : Context {
    int distance = -1;  // the index of the line's last cell; -1: no cells
};

}  // namespace quib
