/*
 * Checks that a snapper bites a hero who ends his walk beside it and spares its own side. One
 * snapper has another snapper, a monster and a statue on three of its sides, and Quib walks to the
 * fourth.
 */
#include "battle/elements/hazards/SnapperElement.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/enemies/bosses/emberfell/HellStatueElement.h"

namespace quib {
namespace {

class SnapperElementTest : public EnemyTest {
protected:
    template <class T, class Init>
    T& PlaceMortal(glm::ivec2 coords, Init init) {
        T& element = Object::Create("element", &grid->Owner()).Add<T>([&](T& element) {
            // T is a template parameter, so the compiler needs the word template here to read
            // Add<HitpointsModule> as a call.
            element.Owner().template Add<HitpointsModule>(
                [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 20; });
            init(element);
        });
        At(coords).AddElement(element);
        return element;
    }
    SnapperElement& PlaceSnapper(glm::ivec2 coords) {
        return PlaceMortal<SnapperElement>(coords, [](SnapperElement& snapper) {
            snapper.attackPattern = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
            snapper.triggerPlayers = true;
            snapper.damage = 10;
            snapper.attackeeWaitTime = 0.1f;
        });
    }
};

TEST_F(SnapperElementTest, BitesHeroesAndNoneOfItsOwn) {
    PlaceSnapper({4, 3});
    EnemyElement& monster = PlaceMonster({4, 4});
    monster.enemyProfile = nullptr;
    const CellElement* friends[] = {&PlaceSnapper({5, 3}), &monster,
                                    &PlaceMortal<HellStatueElement>({4, 2}, [](auto&) {})};
    // From (2, 2) to (3, 3), a neighbour of the snapper on (4, 3) but not of the one on (5, 3),
    // hence a single bite of 10.
    Plan(*quib, {{0, 1}, {1, 0}});  // next to the snapper
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 10);
    for (const CellElement* one : friends)
        EXPECT_EQ(HitpointsLost(*one), 0) << one->Owner().Name();
}

}  // namespace
}  // namespace quib
