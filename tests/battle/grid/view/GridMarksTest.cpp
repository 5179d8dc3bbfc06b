#include "battle/grid/view/GridMarks.h"

#include <gtest/gtest.h>

namespace quib {
namespace {

TEST(GridMarksTest, AnAttackHasTheMarkOfItsStrengthAndKind) {
    GridMarks marks;
    marks.attackMarks = {{0}, {3}, {3}, {2, DamageType::Burn}};
    const struct {
        int damage;
        DamageType type;
        int expected;  // -1 for no mark
    } cases[] = {{3, DamageType::Regular, 2}, {3, DamageType::Burn, 3},  {1, DamageType::Burn, 0},
                 {0, DamageType::Regular, 0}, {9, DamageType::Crush, 2}, {-1, DamageType::Regular, -1}};
    for (const auto& one : cases) {
        const AttackMark* mark = marks.ForDamage(one.damage, one.type);
        EXPECT_EQ(mark ? mark - marks.attackMarks.data() : -1, one.expected)
            << one.damage << " of " << int(one.type);
    }
}

}  // namespace
}  // namespace quib
