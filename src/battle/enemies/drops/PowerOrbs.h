#pragma once

#include <boost/describe/class.hpp>

#include "battle/grid/Phase.h"
#include "battle/grid/rendering/GridDropEffect.h"

namespace quib {

class IPowerOrb;

/// The orbs of power that monsters drop at random when they die. Each time that none drops makes the next one
/// likelier. If there are too many, those farthest from the heroes break.
class PowerOrbs {
public:
    /// May drop an orb for an element that has died there.
    void TryDrop(float chance, Cell& deathCell, CellElement& dead);
    void PhaseChanged(Phase from, Phase to);
    bool IsAnyFlying() const;
    /// Called when the heroes' power is full.
    void ResetAttackDropPool() { attackDropPool = 0; }

    int attackDropDistance = 3;  // in steps, from where the monster died
    int maxAttackDrops = 3;      // on the field and in flight; also how many drop in each half of a turn
    float attackDropsChanceFactor = 1;
    Ref<GridDropEffect> attackDrop;

private:
    struct Orb {
        IPowerOrb* orb;  // null while it is in flight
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
