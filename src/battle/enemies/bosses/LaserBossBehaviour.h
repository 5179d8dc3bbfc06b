#pragma once

#include <optional>

#include "battle/enemies/bosses/BaseBossBehaviour.h"
#include "battle/enemies/bosses/BossActions.h"

namespace quib {

/// Strikes straight down the field, in lanes that begin below his row.
class LaserBossBehaviour : public BaseBossBehaviour {
public:
    /// The cells below the start: in its column, then in those to its right that belong to the same attack.
    /// In each column one cell more than this distance; as many as there are for the largest number.
    std::vector<Cell*> IterateLanes(const Grid& grid, glm::ivec2 start, int maxDistance) const;

    int attackWidth = 1;  // in columns
    int attackDamage = 0;
    DamageType attackDamageType = DamageType::Regular;

protected:
    BossActions::Blow AttackBlow() const { return {attackDamage, attackDamageType}; }

    /// Where a lane could begin so that it covers this hero, by chance. None if he isn't on the grid.
    std::optional<int> GetXOffsetForPlayer(const MovingElement* hero) const;
    /// A column of the range that isn't taken, by chance. None if all are.
    static std::optional<int> GetAvailableXOffsetInYAttackRange(const std::vector<int>& attackCoords,
                                                                const Range& bossXAttackRange);

private:
    BOOST_DESCRIBE_CLASS(LaserBossBehaviour, (BaseBossBehaviour),
                         (attackWidth, attackDamage, attackDamageType), (), ())
};

}  // namespace quib
