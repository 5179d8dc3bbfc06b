#pragma once

#include <memory>
#include <set>

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/flow/patterns/ActionPattern.h"
#include "battle/grid/elements/MovingElement.h"

namespace quib {

class CollectedDamage;

/// What the effects of an element play on.
Component& ShownBy(MovingElement& element);

/// One cell of a planned attack, and what its effect needs to look around there, to paint its marks and to
/// strike.
struct AbstractCellEffect::Context {
    virtual ~Context() = default;

    Cell* GridCell() const { return CellAt(coords); }
    /// On a line: this one is 0.
    glm::ivec2 CoordsOnLine(int index) const { return coords + index * direction; }
    Cell* CellAt(glm::ivec2 place) const;
    /// Effects ask after each wait: an attacker who died of his own attack strikes no more.
    bool IsAttackerThere() const { return element && element->MainCell(); }

    // What is in the way, and what it would hit. Beyond the edge everything is blocked.

    /// Along the line from where the attack is aimed.
    BlockResult CheckBlocked(Blocking blockedBy, DamageType damageType) const;
    BlockResult CheckBlocked(Blocking blockedBy, DamageType damageType, glm::ivec2 place, Cell& from) const;

    // Whether a target was found, and whether that is a reason to attack. The context remembers the first.

    EffectCheckResult CheckTarget(BlockResult found);
    /// In this cell alone, whatever is in between.
    EffectCheckResult CheckTarget(Blocking blockedBy, DamageType damageType);
    EffectCheckResult CheckTarget(Blocking blockedBy, DamageType damageType, Cell& target);

    // Hits, or notes it if the attack collects its damage. None if nothing needs time for it.

    Routine DamageCell(Cell* target, int damage, DamageType damageType) const;
    Routine DamageTarget(CellElement& target, int damage, DamageType damageType) const;

    /// Shows one of these templates, picked at random. Nothing if there is none.
    void ShowOneOf(const std::vector<Ref<Object>>& templates, glm::ivec2 place) const;

    // The marks are those of the attacker, and lie in this cell if no other is named.

    void AddMark(int damage, DamageType damageType, glm::ivec2 along = {0, 0}) const;
    void AddMark(glm::ivec2 place, int damage, DamageType damageType, glm::ivec2 along = {0, 0}) const;
    /// Without a number.
    void AddAssistMark(DamageType damageType, glm::ivec2 along = {0, 0}) const;
    void AddAssistMark(glm::ivec2 place, DamageType damageType, glm::ivec2 along = {0, 0}) const;
    void AddMark(glm::ivec2 place, const Marking& marking) const;

    Ref<MovingElement> element;  // the attacker
    Ref<ActionPattern> pattern;
    Ref<Grid> grid;
    ActionPatternCell cell;
    glm::ivec2 unshiftedCoords{0};
    glm::ivec2 coords{0};  // where it is now: the pattern may have been pulled back
    glm::ivec2 direction{0};
    Ref<Cell> blockingOrigin;  // from where it is aimed at
    bool markInDisabledCells = false;
    bool hasTarget = false;
    bool forceIncidental = false;                    // it is a reason to attack in any case
    std::shared_ptr<CollectedDamage> damageTargets;  // of the attack, if this cell adds to it
    std::set<const CellElement*>* struck = nullptr;  // collects those who would be hit; nothing is shown

private:
    CellElement::DisabledCells Disabled() const {
        return markInDisabledCells ? CellElement::DisabledCells::Check
                                   : CellElement::DisabledCells::BlockNothing;
    }
    void NoteStruck(glm::ivec2 place, const Marking& marking) const;
    void Strike(CellElement& target, int damage, DamageType damageType, AttackReactions& reactions) const;
};

/// An effect that acts along a line remembers how far it reaches.
struct AbstractCellEffect::DistanceContext : Context {
    int distance = -1;  // the last cell of the line, or -1 if there is none
};

}  // namespace quib
