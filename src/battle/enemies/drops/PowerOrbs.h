#pragma once

#include <boost/describe/class.hpp>

#include "battle/grid/Phase.h"
#include "battle/grid/rendering/GridDropEffect.h"

namespace quib {

class IPowerOrb;

/// The power that monsters leave on the field when they die. By chance, and each time that none comes makes
/// the next one likelier. There are only so many at once; those far from the heroes go first.
class PowerOrbs {
public:
    /// May drop an orb for an element that has died there.
    void TryDrop(float chance, Cell& deathCell, CellElement& dead);
    void PhaseChanged(Phase from, Phase to);
    bool IsAnyFlying() const;
    /// The heroes have all the power they can have.
    void ResetAttackDropPool() { attackDropPool = 0; }

    int attackDropDistance = 3;  // in steps, from where the monster has died
    int maxAttackDrops = 3;      // on the field and on their way, and in each half of a turn
    float attackDropsChanceFactor = 1;
    Ref<GridDropEffect> attackDrop;

private:
    struct Orb {
        IPowerOrb* orb;  // none: it is on its way
        glm::ivec2 coords;
    };
    std::vector<Orb> FindAll() const;
    Cell* FindPlace(Cell& deathCell, CellElement& dead) const;
    void RemoveExcess();

    float attackDropPool = 0;
    int dropsThisPhase = 0;
    struct Pending {
        Ref<GridDropEffect> flight;
        glm::ivec2 coords;
    };
    std::vector<Pending> pendingAttackDrops;

    BOOST_DESCRIBE_CLASS(PowerOrbs, (),
                         (attackDropDistance, maxAttackDrops, attackDropsChanceFactor, attackDrop), (), ())
};

}  // namespace quib
