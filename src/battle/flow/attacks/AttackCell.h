#pragma once

#include <memory>
#include <vector>

#include "battle/flow/attacks/ActionPattern.h"
#include "battle/grid/elements/MovingElement.h"

namespace quib {

class CollectedDamage;
class Grid;

/// One cell of a planned attack, and what its effect needs to look around there, to paint its marks and to
/// strike. An effect that has to remember more for each use derives from it; see CellEffectOf.
struct AttackCell {
    virtual ~AttackCell() = default;

    Cell* GridCell() const { return CellAt(coords); }
    /// On a line: this one is 0.
    glm::ivec2 CoordsOnLine(int index) const { return coords + index * direction; }
    Cell* CellAt(glm::ivec2 place) const;
    /// Effects ask after each wait. Whoever died of his own attack strikes no more.
    bool IsAttackerThere() const { return attacker && attacker->MainCell(); }

    // What is in the way, and whom it would hit. Beyond the edge all is blocked.

    BlockResult CheckBlocked(Blocking blockedBy, DamageType damageType) const;
    BlockResult CheckBlocked(Blocking blockedBy, DamageType damageType, glm::ivec2 place, Cell& from) const;
    /// Notes whether somebody was found, and says whether that is a reason to attack.
    enum class Outcome {
        NeverExecute,         // it can't do anything here
        ExecuteIncidentally,  // it will do something if the attack happens, but not be the reason for it
        AlwaysExecute
    };
    Outcome CheckTarget(BlockResult found);

    /// Hits all in the cell, or notes it if the attack collects its damage. None if nobody needs time for it.
    Routine DamageCell(Cell* target, int damage, DamageType damageType) const;

    // The marks are those of the attacker.

    void AddMark(glm::ivec2 place, int damage, DamageType damageType, glm::ivec2 along = {0, 0}) const;
    /// Without a number.
    void AddAssistMark(glm::ivec2 place, DamageType damageType, glm::ivec2 along = {0, 0}) const;

    Ref<MovingElement> attacker;
    Ref<Grid> grid;
    ActionPatternCell cell;
    glm::ivec2 laidOutAt{0};
    glm::ivec2 coords{0};  // where it is now: the pattern may have been pulled back
    glm::ivec2 direction{0};
    Ref<Cell> origin;  // from where it is aimed at
    CellElement::DisabledCells disabledCells = CellElement::DisabledCells::BlockNothing;
    bool requireTarget = false;
    bool hasTarget = false;
    bool forceIncidental = false;                // it is a reason to attack in any case
    std::shared_ptr<CollectedDamage> collected;  // of the attack, if this cell adds to it

private:
    void AddMark(glm::ivec2 place, const Object* look, const Color& color, DamageType damageType,
                 glm::ivec2 along) const;
};

/// What the cells of an attack do together to each element: one hit, with the greatest damage of them and all
/// their kinds.
class CollectedDamage {
public:
    void Add(CellElement& element, int damage, DamageType damageType);
    /// Hits them, in the order in which they were added. None if nobody needs time for it.
    Routine Apply(Ref<MovingElement> attacker) const;

private:
    struct Target {
        Ref<CellElement> element;
        int damage;
        DamageType damageType;
    };
    std::vector<Target> targets;
};

}  // namespace quib
