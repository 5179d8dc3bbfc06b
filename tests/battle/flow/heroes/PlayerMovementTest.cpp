#include <cmath>

#include "battle/flow/HeroTest.h"
#include "battle/flow/heroes/PlayerGamepadMovement.h"
#include "battle/flow/heroes/PlayerTouchMovement.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioGroup.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"

namespace quib {
namespace {

/// Drags Quib, who stands at (2, 2), by so many cells.
class PlayerMovementTest : public HeroTest {
protected:
    DragEvent By(glm::vec2 cells) {
        const glm::vec2 place = glm::vec2(2, 2) + cells;
        DragEvent drag{.gridPlace = place,
                       .localPlace = grid->View().PictureFromGrid(place * grid->cellSize)};
        drag.screenPlace = place * 100.0f;
        return drag;
    }
    void Begin() { quib->touch.OnDragStart(By({0, 0})); }
    void Drag(glm::vec2 cells) {
        quib->touch.OnDrag(By(cells));
        RunFrames(1);
    }
    static glm::vec2 Polar(float degrees, float length) {
        const float radians = degrees * 3.14159265f / 180;
        return {std::cos(radians) * length, std::sin(radians) * length};
    }
};

TEST_F(PlayerMovementTest, AShortDragTurnsHim) {
    quib->SetDirection({1, 0});
    Begin();
    Drag({0, 0.19f});
    EXPECT_FALSE(quib->plan.HasStartedPlanning());
    Drag(Polar(49, 1));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(1, 0));
    Drag(Polar(50.1f, 1));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(0, 1));
    Drag(Polar(-170, 1.9f));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(-1, 0));
    EXPECT_EQ(quib->plan.PathLength(), 0);
    quib->touch.OnDragEnd({});
    EXPECT_FALSE(quib->plan.IsPlanning());
    EndTurn();
    EXPECT_EQ(quib->Direction(), glm::ivec2(-1, 0));
}

TEST_F(PlayerMovementTest, ALongDragDrawsHisPath) {
    Begin();
    Drag({2.1f, 0});
    EXPECT_EQ(quib->plan.Mode(), PlanningMode::Movement);
    Drag({3, 0});  // three cells at once
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({5, 2}));
    Drag({2.1f, 0});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({5, 2})) << "it has to pass the edge by half a cell";
    Drag({1.9f, 0});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({4, 2}));
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(1, 0)) << "he steps back without turning round";
    Drag({1.9f, 99});  // beyond the edge
    RunSeconds(1.2);
    EXPECT_EQ(quib->plan.Mode(), PlanningMode::Direction) << "the finger rests";
}

TEST_F(PlayerMovementTest, LocksKeepHimFromTurningOrFromWalking) {
    quib->SetLock(PlayerLocking::Movement);
    Begin();
    Drag({3, 0});
    EXPECT_EQ(quib->plan.PathLength(), 0);
    EXPECT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(1, 0));
    quib->SetLock(PlayerLocking::Rotation);
    EXPECT_FALSE(quib->plan.IsPlanning());
    Begin();
    Drag({0, 1.1f});
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({2, 3}));
}

/// Says why he refuses, as the player sees it.
class RefusalTest : public PlayerMovementTest {
protected:
    void SetUp() override {
        PlayerMovementTest::SetUp();
        no.mixerGroup = &group;
        no.items.emplace_back().clip = &tone;
        quib->refusalSound = &no;
        quib->refusalMark = &Object::Create("Mark");
        battle.heroes.OnStepsMissing.Subscribe(&listener, &Listener::StepsMissing);
    }
    std::string Why() {
        std::string why = Sound::IsPlaying(*quib, &no) ? "no " : "";
        why += std::exchange(listener.heard, {});
        const size_t before = std::exchange(marks, grid->AllContainers().effects->Children().size());
        if (marks > before) why += "mark ";
        RunSeconds(0.2);
        return why;
    }
    std::string Press(glm::ivec2 direction) {
        quib->gamepad.OnMove(direction);
        quib->gamepad.OnMoveEnd();
        return Why();
    }

    struct Listener : Tracked {
        void StepsMissing(PlayerElement&) { heard += "steps "; }
        std::string heard;
    } listener;
    AudioClip tone{44100, {std::vector<float>(4410)}};  // a tenth of a second
    AudioGroup group;
    SoundDef no;
    size_t marks = 0;
};

TEST_F(RefusalTest, AKeyThatLeadsNowhereIsAnswered) {
    At({0, 2}).AddElement(*quib);
    quib->SetDirection({0, 1});
    EXPECT_EQ(Press({-1, 0}), "") << "he turns there, which may be what is meant";
    EXPECT_EQ(Press({-1, 0}), "no ");
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(Press({1, 0}), "");
    EXPECT_EQ(Press({1, 0}), "no steps ");
}

TEST_F(RefusalTest, HeCannotStayInTheOtherOnesPlace) {
    At({5, 6}).AddElement(*quib);
    quib->gamepad.OnMove({1, 0});
    EXPECT_EQ(Why(), "");
    quib->plan.Stop();
    EXPECT_EQ(Why(), "no mark ");
    EXPECT_EQ(quib->GhostOrOwnCell(), &At({5, 6}));
}

TEST_F(RefusalTest, AFingerIsAnsweredOnce) {
    Begin();
    Drag({0, 3});
    EXPECT_EQ(Why(), "");
    Drag({0, 5});
    EXPECT_EQ(Why(), "");
    Drag({0, 7});  // beyond the edge
    EXPECT_EQ(Why(), "no ");
    Drag({0, 8});
    EXPECT_EQ(Why(), "");
}

TEST_F(PlayerMovementTest, AStickPlansALittleLongerThanItIsHeld) {
    quib->gamepad.OnMove({1, 0});
    quib->gamepad.OnMoveEnd();
    RunSeconds(0.4);
    EXPECT_EQ(quib->plan.Mode(), PlanningMode::Movement);
    quib->gamepad.OnRotate({0, -1});
    RunSeconds(1);
    EXPECT_EQ(quib->plan.Mode(), PlanningMode::Direction) << "that one is still held";
    quib->gamepad.OnRotateEnd();
    RunFrames(2);
    EXPECT_FALSE(quib->plan.IsPlanning());

    At({0, 2}).AddElement(*guest);
    guest->gamepad.OnMove({-1, 0});
    EXPECT_EQ(guest->GhostOrOwnDirection(), glm::ivec2(-1, 0)) << "against the edge he only turns";
    EXPECT_EQ(guest->plan.PathLength(), 1);
}

}  // namespace
}  // namespace quib
