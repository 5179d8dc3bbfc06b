/*
 * Turns a monster in the four directions and compares the mark's mirroring with the way to the
 * neighbouring cell on the screen.
 */
#include "battle/grid/rendering/FrontMark.h"

#include <glm/geometric.hpp>

#include "battle/grid/BattleTest.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"

namespace quib {
namespace {

using FrontMarkTest = BattleTest;

TEST_F(FrontMarkTest, PointsToTheCellThatItsOwnerLooksAt) {
    auto& monster = Place<MovingElement>({3, 3});
    const auto& mark = Object::Create("Front", &monster.Owner()).Add<FrontMark>();
    for (const glm::ivec2 direction : {glm::ivec2(0, 1), {-1, 0}, {0, -1}, {1, 0}}) {
        monster.SetDirection(direction);
        const glm::vec2 drawn(
            mark.Owner().transform.LocalScale());  // it is drawn pointing to the lower right
        const glm::vec3 way =
            grid->LocalPointForCell(glm::ivec2(3, 3) + direction) - grid->LocalPointForCell({3, 3});
        // Unmirrored, the mark points to positive x and negative y. The signs must therefore agree
        // in x and differ in y: a way to the upper left needs both scales negative.
        EXPECT_GT(way.x * drawn.x, 0) << direction.x << ' ' << direction.y;
        EXPECT_LT(way.y * drawn.y, 0) << direction.x << ' ' << direction.y;
    }
}

}  // namespace
}  // namespace quib
