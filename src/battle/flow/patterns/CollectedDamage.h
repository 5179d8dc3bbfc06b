#pragma once

#include <vector>

#include "battle/grid/elements/MovingElement.h"

namespace quib {

/// What the cells of an attack do together to each element: one hit, with the greatest damage of them and all
/// their kinds of damage.
class CollectedDamage {
public:
    void Add(CellElement& element, int damage, DamageType damageType);
    /// None if nothing needs time for it.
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
