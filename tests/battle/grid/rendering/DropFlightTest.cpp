/*
 * Throws drops across the grid or towards the counter on the screen and checks where they are,
 * when they complete and what they leave behind. Each flight takes one second, so the waits lie
 * shortly before or after its milestones. The shared listener counts completions, which tells a
 * flight that ended properly from one that was aborted. Trails and sparks put off completion
 * beyond the landing.
 */
#include "battle/grid/BattleTest.h"
#include "battle/grid/rendering/DropEffect.h"
#include "battle/grid/rendering/GridDropEffect.h"
#include "engine/drawing/Camera.h"

namespace quib {
namespace {

struct Listener : Tracked {
    void Complete(DropFlight&) { ++completed; }
    int completed = 0;
};

class DropFlightTest : public BattleTest {
protected:
    template <class Drop>
    Drop& MakeDrop(Object* parent = nullptr) {
        Drop& drop = Make<Drop>("Drop", parent);
        drop.duration = 1;
        drop.OnComplete.Subscribe(&listener, &Listener::Complete);
        return drop;
    }
    GridDropEffect& Throw(glm::ivec2 from, glm::ivec2 to) {
        auto& drop = MakeDrop<GridDropEffect>(&grid->Owner());
        // The flight starts from where the drop is, so its position has to be set before DoEffect.
        drop.Owner().transform.SetLocalPosition(grid->LocalPointForCell(from));
        drop.dropAtEnd = &power;
        drop.DoEffect(At(to));
        return drop;
    }

    CellElement& power = Template<CellElement>("power");
    Listener listener;
};

TEST_F(DropFlightTest, AThrownElementLandsInItsCell) {
    const Ref<GridDropEffect> drop = &Throw({0, 0}, {4, 0});
    const glm::vec3 start = grid->LocalPointForCell({0, 0}), end = grid->LocalPointForCell({4, 0});
    // Slightly more than half of the flight: the drop is on its way and the cell must still be
    // empty. The next wait brings the total to 1.06 s, just past the landing.
    RunSeconds(0.52);
    const glm::vec3 middle = drop->Owner().transform.LocalPosition();
    EXPECT_GT(middle.y, start.y) << "the way leads down, but it is thrown up";
    EXPECT_LT(middle.x, end.x);
    EXPECT_EQ(At({4, 0}).ElementCount(), 0);
    RunSeconds(0.54);
    EXPECT_EQ(At({4, 0}).ElementCount(), 1);
    EXPECT_EQ(listener.completed, 1);
    EXPECT_FALSE(drop);
}

TEST_F(DropFlightTest, TheEndOfTheLevelEndsItWithoutAResult) {
    const Ref<GridDropEffect> drop = &Throw({0, 0}, {4, 0});
    RunSeconds(0.5);
    // The phase change aborts the drop in the air, and one thrown afterwards is aborted from the
    // outset. The wait of 2 s would be enough for both to land.
    battle.SetCurrentPhase(Phase::LevelEnd);
    EXPECT_TRUE(drop->IsAborted());
    EXPECT_TRUE(Throw({0, 0}, {4, 0}).IsAborted());
    RunSeconds(2);
    EXPECT_FALSE(drop);
    EXPECT_EQ(At({4, 0}).ElementCount(), 0);
    EXPECT_EQ(listener.completed, 0);
}

TEST_F(DropFlightTest, ADropEndsEvenIfItsGridIsGone) {
    // It has no parent here, since a child of the grid's object would be destroyed along with it.
    auto& drop = MakeDrop<GridDropEffect>();
    // The delay makes sure that the grid vanishes before the flight has even begun.
    drop.delay = {0.5f, 0.5f};
    drop.dropAtEnd = &power;
    drop.DoEffect(At({4, 0}));
    grid->Owner().DestroyNow();
    RunSeconds(2);
    EXPECT_EQ(listener.completed, 1);
}

TEST_F(DropFlightTest, ItWaitsForItsTrail) {
    auto& drop = Throw({0, 0}, {4, 0});
    drop.trail = &drop.Owner().Add<TrailRenderer>();
    // The drop has landed after 1 s but isn't complete, as the trail still needs about half a
    // second to fade.
    RunSeconds(1.4);
    EXPECT_EQ(listener.completed, 0);
    RunSeconds(0.2);
    EXPECT_EQ(listener.completed, 1);
}

TEST_F(DropFlightTest, ItWaitsForItsSparks) {
    auto& drop = Throw({0, 0}, {1, 0});
    drop.particles = &drop.Owner().Add<ParticleSystem>([](ParticleSystem& sparks) {
        sparks.rate = 100;
        // The last spark leaves at the landing after 1 s and lives for 0.5 s. Completion is
        // therefore due at 1.5 s, between the two checks.
        sparks.lifetime = {0.5f, 0.5f};
    });
    RunSeconds(1.4);
    EXPECT_EQ(listener.completed, 0);
    RunSeconds(0.2);
    EXPECT_EQ(listener.completed, 1) << "although nothing destroys the sparks";
}

/// The drop's height after this share of its flight to a counter that is `climb` higher.
class DropEffectTest : public DropFlightTest {
protected:
    float HeightAt(float share, float climb) {
        auto& drop = MakeDrop<DropEffect>();
        drop.DoEffect({}, 0, {10, climb, 0});
        // One frame lets the flight begin, after which the drop must hang below the overlay camera
        // although it was made without a parent.
        RunFrames(1);
        EXPECT_EQ(drop.Owner().Parent(), &ui.Owner());
        RunSeconds(share);
        const float height = drop.Owner().transform.LocalPosition().y;
        // Removes the drop at once, so that the next measurement isn't disturbed by it.
        drop.Owner().DestroyNow();
        return height;
    }
    void SetUp() override {
        DropFlightTest::SetUp();
        ui.isOverlay = true;
        // The camera must be tagged before a drop flies, for two cameras exist and the drop has to
        // end up below this one.
        ui.Owner().SetTag("UICamera");
    }

    Camera& main = Make<Camera>("Main");
    Camera& ui = Make<Camera>("UI");
};

TEST_F(DropEffectTest, ShortClimbsSwingBackAndLongOnesGoStraight) {
    // Halfway up a climb of 1 the drop is more than half a unit below its start. With a climb of
    // 20 it is at 10, exactly half the way.
    EXPECT_LT(HeightAt(0.5f, 1), -0.5f);
    EXPECT_NEAR(HeightAt(0.5f, 20), 10, 1e-3);
}

}  // namespace
}  // namespace quib
