#pragma once

#include <optional>

#include "battle/enemies/bosses/BaseBossBehaviour.h"
#include "battle/enemies/bosses/BossActions.h"

namespace quib {

/// Base of bosses who strike straight down the field, in lanes that begin below their row.
class LaserBossBehaviour : public BaseBossBehaviour {
public:
    /// The cells of one attack, from the row below `start` downwards, column by column to the right. Each
    /// column has at most `maxDistance` + 1 cells.
    std::vector<Cell*> IterateLanes(const Grid& grid, glm::ivec2 start, int maxDistance) const;

    int attackWidth = 1;  // in columns
    int attackDamage = 0;
    DamageType attackDamageType = DamageType::Regular;

protected:
    BossActions::Blow AttackBlow() const { return {attackDamage, attackDamageType}; }

    /// A random start column whose lane covers this hero. `nullopt` if he isn't on the grid.
    std::optional<int> GetXOffsetForPlayer(const MovingElement* hero) const;
    /// A random free column of the range. `nullopt` if all are taken.
    static std::optional<int> GetAvailableXOffsetInYAttackRange(const std::vector<int>& attackCoords,
                                                                const Range& bossXAttackRange);

private:
    BOOST_DESCRIBE_CLASS(LaserBossBehaviour, (BaseBossBehaviour),
                         (attackWidth, attackDamage, attackDamageType), (), ())
};

}  // namespace quib
