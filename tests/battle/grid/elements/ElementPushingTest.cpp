/*
 * Checks what a push does to the pushed element, to those in its way and to the grid position it
 * ends in. The fixture places a pusher out of the way and a pushed element at {1, 1}, and Push
 * drives it to the right until the routine has finished. Damage is read as lost hitpoints: 3 for
 * each bump, plus the end damage of the push. Tests that interrupt a push start the routine
 * themselves, at a lower speed.
 */
#include "battle/grid/elements/ElementPushing.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {
namespace {

// Counts the hooks, to show that a push calls each of them once, even if it is stopped early.
struct PushedOne : MovingElement {
    void OnStartPush() override { ++starts; }
    void OnEndPush() override { ++ends; }
    int starts = 0;
    int ends = 0;

    BOOST_DESCRIBE_CLASS(PushedOne, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(PushedOne)

/// Pushes everything back by two cells.
struct Bouncer : MovingElement {
    // Changes only a copy of the push, so speed and bump damage carry over to the way back.
    PushConfig ReflectPush(MovingElement&, CellElement&, const PushConfig& push) override {
        PushConfig back = push;
        back.distance = 2;
        back.endDamage = 1;
        return back;
    }

    BOOST_DESCRIBE_CLASS(Bouncer, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(Bouncer)

class ElementPushingTest : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        // The pusher stands in another row, so it can't get in the way of a push along row 1.
        pusher = &PlaceWithHitpoints<MovingElement>({0, 7}, 100);
        moving = &PlaceWithHitpoints<PushedOne>({1, 1}, 100);
    }

    template <class T>
    T& PlaceWithHitpoints(glm::ivec2 coords, int hitpoints) {
        return Place<T>(coords, [&](T& element) {
            element.Owner().template Add<HitpointsModule>(
                [&](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = hitpoints; });
        });
    }

    // Overrides speed and bump damage of the given config. At 10 cells a second, 2 seconds are
    // more than enough for the distances used here, so a push that still runs is an error.
    void Push(PushConfig config) {
        config.speed = 10 * grid->cellSize;
        config.bumpDamage = 3;
        push = battle.Start(ElementPushing::Push(moving, pusher, config, {1, 0}));
        RunSeconds(2);
        EXPECT_FALSE(push.IsRunning());
        EXPECT_FALSE(moving->IsBeingPushed());
    }

    static int LostBy(const CellElement& element) {
        return element.Hitpoints()->MaxHitpoints() - element.Hitpoints()->Hitpoints();
    }
    // Also checks that the element is drawn exactly in the cell it belongs to, since cell and
    // position are changed separately.
    glm::ivec2 PlaceOfMoving() const {
        EXPECT_EQ(moving->Owner().transform.LocalPosition(), grid->LocalPointForCell(*moving->MainCell()));
        return moving->MainCell()->coords;
    }

    Ref<CellElement> pusher;
    Ref<PushedOne> moving;
    RoutineHandle push;
};

TEST_F(ElementPushingTest, HurtsPassableElementsAndGoesOn) {
    auto& grass = PlaceWithHitpoints<DummyElement>({2, 1}, 10);
    // From {1, 1} three cells lead to {4, 1}. The grass on the way loses the 3 of the bump, the
    // pushed element only the 2 at the end.
    Push({.distance = 3, .endDamage = 2});
    EXPECT_EQ(PlaceOfMoving(), glm::ivec2(4, 1));
    EXPECT_EQ(LostBy(grass), 3);
    EXPECT_EQ(LostBy(*moving), 2) << "only at the end";
    EXPECT_EQ(moving->starts + moving->ends, 2);
}

TEST_F(ElementPushingTest, BothAreHurtWhereTheWayIsBlocked) {
    auto& wall = PlaceWithHitpoints<CellElement>({3, 1}, 10);
    Push({.distance = 3, .endDamage = 2});
    EXPECT_EQ(PlaceOfMoving(), glm::ivec2(2, 1));
    EXPECT_EQ(LostBy(wall), 3);
    EXPECT_EQ(LostBy(*moving), 3 + 2);
    EXPECT_EQ(moving->ends, 1);
}

TEST_F(ElementPushingTest, HolesAndTheEdgeStopItToo) {
    // A disabled cell stops the push like a wall, and so does the edge behind x = 7. Each costs
    // the pushed element the 3 of a bump.
    At({3, 1}).enabled = false;
    Push({.distance = 3});
    EXPECT_EQ(PlaceOfMoving(), glm::ivec2(2, 1));
    At({7, 1}).AddElement(*moving);
    Push({.distance = 1});
    EXPECT_EQ(PlaceOfMoving(), glm::ivec2(7, 1));
    EXPECT_EQ(LostBy(*moving), 2 * 3);
}

TEST_F(ElementPushingTest, GoesThroughElementsItKills) {
    // With 2 hitpoints the obstacle doesn't survive the bump of 3, so the way is free and the
    // pushed element isn't hurt.
    PlaceWithHitpoints<CellElement>({2, 1}, 2);
    Push({.distance = 2});
    EXPECT_EQ(PlaceOfMoving(), glm::ivec2(3, 1));
    EXPECT_EQ(LostBy(*moving), 0);
}

TEST_F(ElementPushingTest, IsThrownBackOnce) {
    auto& bouncer = PlaceWithHitpoints<Bouncer>({3, 1}, 10);
    // The push reaches {2, 1}, is reflected by two cells and gets back to {1, 1}, where the second
    // bouncer stops it. That one doesn't reflect it again, so the damage is 3 + 3 + 1 = 7.
    auto& behind = PlaceWithHitpoints<Bouncer>({0, 1}, 10);
    Push({.distance = 5});
    EXPECT_EQ(LostBy(bouncer) + LostBy(behind), 0);
    EXPECT_EQ(PlaceOfMoving(), glm::ivec2(1, 1));
    EXPECT_EQ(LostBy(*moving), 3 + 3 + 1) << "by both, and by the end of the way back";
}

TEST_F(ElementPushingTest, EndsWithThePushedElementButNotWithItsPusher) {
    for (const bool pusherDies : {false, true}) {
        // One cell a second, so that the push is still under way after 0.3 seconds.
        const PushConfig config{.distance = 2, .speed = grid->cellSize};
        push = battle.Start(ElementPushing::Push(moving, pusher, config, {1, 0}));
        RunSeconds(0.3);
        battle.Start(ElementPushing::Push(moving, pusher, config, {0, 1}));
        EXPECT_EQ(moving->starts, 1) << "an element can't be pushed twice at once";
        (pusherDies ? pusher.Get() : moving.Get())->Owner().Destroy();
        RunSeconds(3);
        EXPECT_FALSE(push.IsRunning());
        // The first round has destroyed the pushed element, so the second needs a new one, whose
        // count of starts begins at 0 again.
        if (!pusherDies) moving = &PlaceWithHitpoints<PushedOne>({1, 1}, 10);
    }
    EXPECT_EQ(PlaceOfMoving(), glm::ivec2(3, 1)) << "nobody has to see to the push";
}

TEST_F(ElementPushingTest, FindsTheConfigForExactlyThisWeight) {
    // Two configs share a weight: the first one wins. A weight that isn't listed gives null and
    // not the nearest config.
    const PushConfig configs[] = {{.weight = WeightClass::Light, .distance = 1},
                                  {.weight = WeightClass::LightCube, .distance = 2},
                                  {.weight = WeightClass::Light, .distance = 3}};
    EXPECT_EQ(ElementPushing::FindPushConfig(configs, WeightClass::Light), &configs[0]);
    EXPECT_EQ(ElementPushing::FindPushConfig(configs, WeightClass::LightCube), &configs[1]);
    EXPECT_EQ(ElementPushing::FindPushConfig(configs, WeightClass::Medium), nullptr);
}

}  // namespace
}  // namespace quib
