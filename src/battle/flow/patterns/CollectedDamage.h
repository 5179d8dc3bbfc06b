#pragma once

#include <vector>

#include "battle/grid/elements/MovingElement.h"

namespace quib {

/// Combines the hits of all cells of an attack: each element takes a single hit, with the highest damage and
/// all damage types.
class CollectedDamage {
public:
    void Add(CellElement& element, int damage, DamageType damageType);
    /// Empty if there is nothing to wait for.
    Routine Apply(Ref<MovingElement> attacker, const std::vector<Owned<BuffConfiguration>>& buffs) const;

private:
    struct Target {
        Ref<CellElement> element;
        int damage;
        DamageType damageType;
    };
    std::vector<Target> targets;
};

}  // namespace quib
