#include "battle/grid/elements/MovingElement.h"

#include "battle/grid/BattleTest.h"

namespace quib {
namespace {

struct HeroWithGhost : MovingElement {
    MovingElement* Ghost() const override { return ghost; }
    MovingElement* ghost = nullptr;

    BOOST_DESCRIBE_CLASS(HeroWithGhost, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(HeroWithGhost)

struct Counter : Tracked {
    void Count(MovingElement&) { ++count; }
    int count = 0;
};

TEST_F(BattleTest, AGhostCountsInPlaceOfItsHeroWhileItStandsSomewhere) {
    auto& hero = Place<HeroWithGhost>({1, 1});
    auto& ghost = Place<MovingElement>({2, 2});
    hero.ghost = &ghost;
    Counter changes;
    hero.OnGhostOrSelfVisibilityChanged.Subscribe(&changes, &Counter::Count);

    EXPECT_EQ(hero.GhostOrOwnCell(), &At({2, 2}));
    hero.SetIsVisible(false);
    EXPECT_TRUE(hero.IsGhostOrSelfVisible());
    EXPECT_EQ(changes.count, 0);
    At({2, 2}).RemoveElement(ghost);
    EXPECT_FALSE(hero.IsGhostOrSelfVisible());
}

}  // namespace
}  // namespace quib
