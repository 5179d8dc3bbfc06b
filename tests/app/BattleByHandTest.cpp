/*
 * Plays a battle in the whole running game through fingers, mouse, keys and gamepad, and checks
 * what the heroes plan and what the camera does. SetUp starts the level and waits for the planning
 * phase, without which no input would lead a hero. Places are given as cells and turned into
 * pixels through the present camera, then sent to the input devices, with frames run between the
 * events so that the game notices them. Results are read from the hero's ghost, or from himself if
 * he has none, and ResetMovement clears a plan before the next attempt.
 */
#include <functional>
#include <glm/geometric.hpp>

#include "app/WholeGameTest.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/ui/UiPlaces.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Devices.h"
#include "engine/ui/UiRect.h"
#include "ui/menus/MenuManager.h"

namespace quib {
namespace {

/// A battle played by hand. Quib stands at (0, 2), a monster at (2, 1), and Zendri's hat lies at Quib's feet.
class BattleByHandTest : public WholeGameTest {
protected:
    void SetUp() override {
        level.blueprint.path = "levels/heroes/zendri.json";
        // A failure inside StartInLevel would otherwise end only that function, and the lines
        // below would go on with a game that has not started.
        ASSERT_NO_FATAL_FAILURE(StartInLevel(level));
        run->RunFrames(100);
        ASSERT_EQ(Battleground::Current().CurrentPhase(), Phase::PlayerPlanification);
    }
    PlayerElement& Quib() { return *Battleground::Current().QuibPlayer(); }
    Devices& InputDevices() { return run->world.Part<Devices>(); }
    /// As fast as a player who knows what to do.
    void Drag(glm::vec2 start, glm::vec2 end) {
        // Ten frames in all: two of rest, five moves, two of rest and one after lifting. With the
        // same start and end it is a tap.
        InputDevices().FingerDown(0, start);
        run->RunFrames(2);
        for (int i = 1; i <= 5; ++i) {
            InputDevices().FingerMoved(0, start + (end - start) * (float(i) / 5));
            run->RunFrames(1);
        }
        run->RunFrames(2);
        InputDevices().FingerUp(0, end);
        run->RunFrames(1);
    }
    /// From the middle of a cell to its top corner, in pixels.
    static glm::vec2 Up() { return (PlaceOf({0, 1}) - PlaceOf({1, 0})) / 2.0f; }
    // Uses the camera as it is at the moment of the call. Pixels worked out before the camera
    // moves no longer belong to the same cell afterwards, which some tests use to measure the
    // movement.
    static glm::vec2 PlaceOf(glm::ivec2 coords) {
        return Camera::Main()->WorldToScreen(
            Battleground::Current().CurrentGrid()->WorldPointForCell(coords));
    }

    BattleLevel level;
};

TEST_F(BattleByHandTest, AFingerPullsHimToAMonsterAndTheGroundStaysUnderIt) {
    // The goal is kept in pixels from before the drag. Comparing it with the monster's place
    // afterwards shows whether the field has slid away under the finger.
    const glm::vec2 body(0, 50), start = PlaceOf({0, 2}) + body, monster = PlaceOf({2, 1}) + body;
    InputDevices().FingerDown(0, start);
    run->RunFrames(1);
    EXPECT_TRUE(Camera::Main()->Owner().Find("Finger")) << "it was felt";
    for (int i = 1; i <= 20; ++i) {
        InputDevices().FingerMoved(0, start + (monster - start) * (float(i) / 20));
        run->RunFrames(1);
    }
    run->RunFrames(10);
    EXPECT_LT(glm::distance(PlaceOf({2, 1}) + body, monster), 1);
    InputDevices().FingerUp(0, monster);
    run->RunFrames(5);
    // He stops on the free cell beside the monster at (2, 1) and looks along (0, -1), straight at
    // it.
    EXPECT_EQ(Quib().GhostOrOwnCell()->coords, glm::ivec2(2, 2));
    EXPECT_EQ(Quib().GhostOrOwnDirection(), glm::ivec2(0, -1));
    EXPECT_TRUE(Quib().IsReadyToAttack());
}

TEST_F(BattleByHandTest, AHeroGoesWhereTheFingerPointsWhereverItHoldsHim) {
    for (float height : {0.0f, 0.5f, 1.0f, 1.5f, 2.0f}) {
        for (glm::ivec2 goal : {glm::ivec2(1, 3), {0, 0}, {2, 3}, {1, 2}}) {
            SCOPED_TRACE(testing::Message() << height << " up to " << goal.x << ", " << goal.y);
            // The finger ends at the middle of the goal however high it took hold, so here the
            // place it points at counts and not the distance it went.
            Drag(PlaceOf({0, 2}) + Up() * height, PlaceOf(goal));
            EXPECT_EQ(Quib().GhostOrOwnCell()->coords, goal);
            Quib().ResetMovement();
        }
        SCOPED_TRACE(testing::Message() << height << " up to a face");
        // The finger ends 1.3 above the middle of the monster's cell, on its face. That still has
        // to mean the monster and not the cell behind it.
        Drag(PlaceOf({0, 2}) + Up() * height, PlaceOf({2, 1}) + Up() * 1.3f);
        EXPECT_TRUE(Quib().IsReadyToAttack());
        Quib().ResetMovement();
    }
}

TEST_F(BattleByHandTest, AFlickCountsToItsEnd) {
    InputDevices().FingerDown(0, PlaceOf({0, 2}));
    run->RunFrames(1);
    InputDevices().FingerMoved(0, PlaceOf({2, 1}));
    run->RunFrames(1);
    // The finger is lifted at a place that no move has reported before. The path must be led on to
    // that last place, past the monster that the only move pointed at.
    InputDevices().FingerUp(0, PlaceOf({2, 3}));
    run->RunFrames(1);
    EXPECT_EQ(Quib().GhostOrOwnCell()->coords, glm::ivec2(2, 3)) << "beyond the monster";
}

TEST_F(BattleByHandTest, DraggingAHeroByOneCellMovesHimByOne) {
    Battleground::Current().CurrentGrid()->CellAt({1, 2}).AddElement(Quib());
    run->RunFrames(1);
    for (float height : {0.0f, 0.7f, 1.4f})
        for (glm::ivec2 step : {glm::ivec2(1, 0), {-1, 0}, {0, 1}}) {
            SCOPED_TRACE(testing::Message() << height << " up, by " << step.x << ", " << step.y);
            const glm::vec2 start = PlaceOf({1, 2}) + Up() * height;
            // Only the difference of two places matters here: the finger goes exactly one cell's
            // way from wherever it took hold, so it ends as far above the middle as it began.
            Drag(start, start + PlaceOf(step) - PlaceOf({0, 0}));
            EXPECT_EQ(Quib().GhostOrOwnCell()->coords, glm::ivec2(1, 2) + step);
            Quib().ResetMovement();
        }
}

TEST_F(BattleByHandTest, TakenByTheBellyHeGetsToThePlaceStraightAboveHim) {
    Battleground::Current().CurrentGrid()->CellAt({1, 2}).AddElement(Quib());
    run->RunFrames(1);
    for (float height : {0.0f, 0.5f, 1.0f}) {
        SCOPED_TRACE(height);
        // From (1, 2) to (0, 3) is a way of two Up on the screen. Taken at a height of 1 the
        // finger covers only half of it and must still bring him all the way.
        Drag(PlaceOf({1, 2}) + Up() * height, PlaceOf({0, 3}));
        EXPECT_EQ(Quib().GhostOrOwnCell()->coords, glm::ivec2(0, 3));
        Quib().ResetMovement();
    }
}

TEST_F(BattleByHandTest, AfterAPathADragOfNearlyOneCellOnlyTurnsTheHero) {
    for (float height : {0.5f, 1.0f}) {
        SCOPED_TRACE(height);
        Drag(PlaceOf({0, 2}), PlaceOf({1, 3}));
        const glm::vec2 start = PlaceOf({1, 3}) + Up() * height;
        // Having just walked, he is held at his new place, and 0.88 of a cell to the left is still
        // too short for a step. He must turn to (-1, 0) and stay on (1, 3).
        Drag(start, start + (PlaceOf({0, 0}) - PlaceOf({1, 0})) * 0.88f);
        EXPECT_EQ(Quib().GhostOrOwnCell()->coords, glm::ivec2(1, 3));
        EXPECT_EQ(Quib().GhostOrOwnDirection(), glm::ivec2(-1, 0));
        Quib().ResetMovement();
    }
}

TEST_F(BattleByHandTest, TheFigureThatASelectedHeroLeavesBehindIsNotEnlarged) {
    auto size = [](MovingElement& figure) { return figure.Animation()->BaseScale().y; };
    // The usual size is taken before he is selected. Once he has a ghost, the ghost is the
    // enlarged one and his own figure has to return to exactly this size.
    const float usual = size(Quib());
    Battleground::Current().Commander()->SetSelected(&Quib());
    EXPECT_GT(size(Quib()), usual);
    Drag(PlaceOf({0, 2}), PlaceOf({1, 2}));
    EXPECT_EQ(size(Quib()), usual);
    EXPECT_GT(size(*Quib().Ghost()), usual);
}

TEST_F(BattleByHandTest, TheFreeCellBehindAMonsterIsReachedThoughHisFaceLiesOverIt) {
    // The monster at (2, 1) hides the lower half of (1, 2).
    for (float low : {0.0f, 0.15f, 0.3f})
        for (float height : {0.0f, 0.8f, 1.2f}) {
            SCOPED_TRACE(testing::Message() << height << " up to " << low << " below the middle");
            // The first drag brings his ghost to the far side of the monster, so that the second
            // has to lead back past it to the cell behind.
            Drag(PlaceOf({0, 2}), PlaceOf({3, 2}));
            Drag(PlaceOf({3, 2}) + Up() * height, PlaceOf({1, 2}) - Up() * low);
            EXPECT_EQ(Quib().GhostOrOwnCell()->coords, glm::ivec2(1, 2));
            Quib().ResetMovement();
        }
}

TEST_F(BattleByHandTest, AShortDragTurnsAHeroWhereverItHoldsHim) {
    // The other hero stands beside his ghost, and turns with him.
    PlayerElement& guest = *Battleground::Current().ZendriPlayer();
    Battleground::Current().CurrentGrid()->CellAt({1, 3}).AddElement(guest);
    run->RunFrames(1);
    for (bool hasPlan : {false, true})
        for (float height : {0.2f, 1.0f, 1.8f})
            for (float length : {0.3f, 0.7f}) {
                SCOPED_TRACE(testing::Message() << hasPlan << ", " << height << " up, " << length);
                // A step to (0, 3) gives him a ghost next to the guest at (1, 3). Planning is then
                // stopped, so the drags that follow take hold of a figure at rest.
                if (hasPlan) Quib().gamepad.OnMove({0, 1});
                Quib().plan.Stop();
                const glm::ivec2 place = Quib().GhostOrOwnCell()->coords;
                for (glm::ivec2 direction : {glm::ivec2(0, 1), {-1, 0}, {0, -1}, {1, 0}}) {
                    const glm::vec2 start = PlaceOf(place) + Up() * height;
                    // With 0.3 or 0.7 of a cell the finger does not go far enough for a step. Each
                    // turn starts from the direction of the one before, and the cell must stay the
                    // same through all four.
                    Drag(start, start + (PlaceOf(direction) - PlaceOf({0, 0})) * length);
                    EXPECT_EQ(Quib().GhostOrOwnDirection(), direction);
                    EXPECT_EQ(Quib().GhostOrOwnCell()->coords, place);
                }
                Quib().ResetMovement();
            }
}

TEST_F(BattleByHandTest, AHeroTakenByTheFeetGoesThoughSomebodysEarsLieOverThem) {
    PlayerElement& guest = *Battleground::Current().ZendriPlayer();
    Battleground::Current().CurrentGrid()->CellAt({0, 3}).AddElement(guest);
    Battleground::Current().CurrentGrid()->CellAt({1, 2}).AddElement(Quib());
    run->RunFrames(1);
    // Quib at (1, 2) stands straight below the guest on the screen, so his upper end covers the
    // guest's feet. The finger is at the middle of the guest's cell and must take the guest.
    Drag(PlaceOf({0, 3}), PlaceOf({1, 3}));
    EXPECT_EQ(guest.GhostOrOwnCell()->coords, glm::ivec2(1, 3));
    EXPECT_EQ(Quib().GhostOrOwnCell()->coords, glm::ivec2(1, 2));
}

TEST_F(BattleByHandTest, ASlowlyTiltedStickMakesOneStepAndRepeatsWhileHeld) {
    const glm::vec2 ahead(0.82f, -0.57f), almostBeside(0.95f, 0.28f);
    // The stick wavers between a fifth and its full tilt and ends pointing a little elsewhere, as
    // a thumb does. That must count as one step, not as one for each crossing of a threshold.
    for (glm::vec2 tilt : {ahead * 0.4f, ahead * 0.2f, ahead * 0.6f, ahead, ahead * 0.4f, almostBeside}) {
        InputDevices().Set(GamepadControl::LeftStick, tilt);
        run->RunFrames(1);
    }
    // The path includes the cell he starts from, so one step gives 2. Holding on for 35 frames
    // adds three more.
    EXPECT_EQ(Quib().plan.PathLength(), 2);
    run->RunFrames(35);
    EXPECT_EQ(Quib().plan.PathLength(), 5);
    InputDevices().Set(GamepadControl::LeftStick, {0, 0});
    run->RunFrames(40);
    EXPECT_FALSE(Quib().plan.IsPlanning());
}

TEST_F(BattleByHandTest, AHeldKeyLeadsNobodyOnWhileTheTurnIsBeingEnded) {
    InputDevices().Press(Key::D);
    run->RunFrames(1);
    // D is still held and the finger stays on the button. A held direction would repeat within
    // these 30 frames, so the length staying at 2 shows that the button keeps it from doing so.
    InputDevices().FingerDown(0, UiRect::Of(*run->world.scenes.FindObject("End turn")).Bounds().Center());
    for (int i = 0; i < 30 && Battle().CurrentPhase() == Phase::PlayerPlanification; ++i) {
        EXPECT_EQ(Quib().plan.PathLength(), 2);
        run->RunFrames(1);
    }
    EXPECT_EQ(Battle().CurrentPhase(), Phase::PlayerResolution);
}

TEST_F(BattleByHandTest, NobodyIsMovedBehindAMenu) {
    MenuManager::Instance()->Open(MenuId::Main);
    run->RunFrames(30);
    // Finger and stick are both tried, since each reaches the heroes in its own way. The stick is
    // let go before the check.
    Drag(PlaceOf({0, 2}), PlaceOf({1, 2}));
    InputDevices().Set(GamepadControl::LeftStick, {0.82f, -0.57f});
    run->RunFrames(5);
    InputDevices().Set(GamepadControl::LeftStick, {0, 0});
    EXPECT_FALSE(Quib().plan.HasStartedPlanning());
}

/// One finger on each of two cells.
TEST_F(BattleByHandTest, TheFieldGoesWithTwoFingersAndComesCloserIfTheyPart) {
    glm::vec2 fingers[] = {PlaceOf({0, 0}), PlaceOf({3, 3})};
    auto moveBy = [&](glm::vec2 first, glm::vec2 second) {
        for (int i = 0; i < 10; ++i) {
            // Each finger's place is updated as it is reported, so the array holds where the
            // fingers are now and can be compared with the cells afterwards.
            InputDevices().FingerMoved(0, fingers[0] += first / 10.0f);
            InputDevices().FingerMoved(1, fingers[1] += second / 10.0f);
            run->RunFrames(1);
        }
    };
    auto apart = [] { return glm::distance(PlaceOf({0, 0}), PlaceOf({3, 3})); };
    for (int finger : {0, 1})
        InputDevices().FingerDown(finger, fingers[finger]);
    run->RunFrames(1);
    moveBy({60, -40}, {60, -40});
    EXPECT_LT(glm::distance(PlaceOf({0, 0}), fingers[0]), 1);
    EXPECT_LT(glm::distance(PlaceOf({3, 3}), fingers[1]), 1);

    const float before = apart();
    // Each finger goes outwards by a quarter of their distance, which makes it 1.5 times as large.
    // The check asks for 1.2 and so leaves some room.
    const glm::vec2 outwards = (fingers[1] - fingers[0]) * 0.25f;
    moveBy(-outwards, outwards);
    EXPECT_GT(apart(), before * 1.2f);
    // Compares the sums, that is twice the middle between the fingers, which must not shift while
    // the field comes closer.
    EXPECT_LT(glm::distance(PlaceOf({0, 0}) + PlaceOf({3, 3}), fingers[0] + fingers[1]), 2);
    for (int finger : {0, 1})
        InputDevices().FingerUp(finger, fingers[finger]);
    run->RunFrames(50);
    EXPECT_GT(apart(), before * 1.2f) << "it stays there";
    EXPECT_FALSE(Quib().plan.HasStartedPlanning());
}

TEST_F(BattleByHandTest, TheLastOfTwoFingersOnTheFieldMovesNobody) {
    Battleground::Current().Commander()->SetSelected(&Quib());
    for (glm::vec2 step : {glm::vec2(4, 3), {-4, 3}, {4, -3}}) {
        SCOPED_TRACE(testing::Message() << step.x << ", " << step.y);
        glm::vec2 first = PlaceOf({0, 0}), last = PlaceOf({3, 3});
        InputDevices().FingerDown(0, last);
        InputDevices().FingerDown(1, first);
        for (int frame = 0; frame < 24; ++frame) {
            if (frame < 20) InputDevices().FingerMoved(1, first += step);
            // One finger leaves after 20 frames and the other goes on for four more, as fingers
            // are seldom lifted together. That rest must not be taken for a drag of the selected
            // hero.
            if (frame == 20) InputDevices().FingerUp(1, first);
            InputDevices().FingerMoved(0, last += step);
            run->RunFrames(1);
        }
        InputDevices().FingerUp(0, last);
        run->RunFrames(60);
        EXPECT_FALSE(Quib().plan.HasStartedPlanning());
        Quib().ResetMovement();
    }
    Drag(PlaceOf({0, 2}), PlaceOf({1, 3}));
    EXPECT_TRUE(Quib().plan.HasStartedPlanning()) << "a finger alone moves him again";
}

TEST_F(BattleByHandTest, AFingerLiftedInTheMenuHasLetGoOfTheHero) {
    InputDevices().FingerDown(0, PlaceOf({0, 2}));
    run->RunFrames(2);
    InputDevices().FingerMoved(0, PlaceOf({0, 3}));
    run->RunFrames(2);
    // The menu opens while the finger still holds the hero, and the finger is lifted behind it.
    // The battle has to let go of him all the same, or the next touch would go on leading him.
    MenuManager::Instance()->OpenMain();
    run->RunFrames(2);
    InputDevices().FingerUp(0, PlaceOf({0, 3}));
    run->RunFrames(30);
    MenuManager::Instance()->CloseTop();
    run->RunFrames(30);
    // Start and end are the same, so this is a tap at (3, 3). He stays where the first drag had
    // brought him.
    Drag(PlaceOf({3, 3}), PlaceOf({3, 3}));
    EXPECT_EQ(Quib().GhostOrOwnCell()->coords, glm::ivec2(0, 3)) << "a tap elsewhere leads him nowhere";
}

/// Moves it right and closer. Keys that usually move the heroes need the camera mode for that.
TEST_F(BattleByHandTest, MouseKeysAndSticksMoveTheCamera) {
    auto hold = [&](Control control, glm::vec2 value = {1, 0}) {
        InputDevices().Set(control, value);
        run->RunFrames(10);
        InputDevices().Release(control);
        run->RunFrames(2);
    };
    auto drag = [&] {
        InputDevices().MoveMouse({700, 400});
        run->RunFrames(1);
        InputDevices().Press(MouseControl::Right);
        run->RunFrames(1);
        // Pulling the field 100 pixels to the left moves the camera to the right, the same way as
        // the keys and the stick do.
        InputDevices().MoveMouse({600, 400});
        run->RunFrames(1);
        InputDevices().Release(MouseControl::Right);
        run->RunFrames(1);
    };
    struct Way {
        const char* what;
        std::function<void()> switchMode, goRight, comeCloser;
    };
    // The mouse needs no camera mode, so its switch does nothing. For the others the same control
    // enters the mode and leaves it again.
    const Way ways[] = {
        {"mouse", [] {}, drag, [&] { InputDevices().Scroll({0, 1}), run->RunFrames(2); }},
        {"keys", [&] { hold(Key::V); }, [&] { hold(Key::D); }, [&] { hold(Key::Equals); }},
        {"gamepad", [&] { hold(GamepadControl::RightStickPress); }, [&] { hold(GamepadControl::LeftStick); },
         [&] { hold(GamepadControl::RightTrigger); }},
    };
    const auto& camera = *CameraMovementManagerXZ::Instance();
    for (const auto& [what, switchMode, goRight, comeCloser] : ways) {
        SCOPED_TRACE(what);
        switchMode();
        const glm::vec2 place = camera.Place();
        goRight();
        EXPECT_GT(camera.Place().x, place.x + 0.2f);
        EXPECT_NEAR(camera.Place().y, place.y, 0.01f);
        const float size = camera.Size();
        comeCloser();
        // A smaller size means that less of the field is seen, so the camera is closer.
        EXPECT_LT(camera.Size(), size * 0.98f);
        const float chosen = camera.Size();
        switchMode();
        // Time for the camera to settle after the mode has ended; the chosen zoom must survive
        // that.
        run->RunFrames(50);
        EXPECT_NEAR(camera.Size(), chosen, 0.05f) << "the heroes are led at the zoom that was chosen";
    }
    EXPECT_FALSE(Quib().plan.HasStartedPlanning());
}

TEST_F(BattleByHandTest, AGamepadHasAButtonForTheCameraAndAClickAnywhereLeadsBackToTheHeroes) {
    auto press = [&](Control control) {
        InputDevices().Press(control);
        run->RunFrames(2);
        InputDevices().Release(control);
        run->RunFrames(30);
    };
    auto walk = [&] {
        press(Key::D);
        return Battleground::Current().heroes.IsAnythingPlanned();
    };
    const Object& display = *run->world.scenes.FindObject("Interface");
    const Object &finder = *display.Find("Camera mode/Finder"), &button = *display.Find("Camera/Button");
    // Which hint is shown follows the device used last: the gamepad brings up the button for the
    // camera, and the key V takes it away while it starts the camera mode.
    press(GamepadControl::LeftShoulder);
    EXPECT_TRUE(button.IsActiveInTree());
    press(Key::V);
    EXPECT_FALSE(button.IsActiveInTree());
    EXPECT_TRUE(finder.IsActive());
    // In the camera mode D moves the camera and plans nothing. The same key is tried again after
    // the click, when it must lead a hero.
    EXPECT_FALSE(walk());
    InputDevices().MoveMouse(PlaceOf({2, 2}));
    run->RunFrames(2);
    press(MouseControl::Left);
    EXPECT_FALSE(finder.IsActive());
    EXPECT_FALSE(button.IsActiveInTree()) << "a mouse moves the camera anyway";
    EXPECT_TRUE(walk());
}

}  // namespace
}  // namespace quib
