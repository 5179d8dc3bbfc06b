/*
 * Checks how Fingers turns touches and the held mouse button into down, moved, up, tap and gesture
 * events. Input enters through Devices and is handled in the next frame, whose events the
 * fixture's Notes joins into one text. Here a gesture closes a frame with changes after which a
 * finger is still down. The list from Down gives each finger's start, previous and current place.
 */
#include "engine/input/Fingers.h"

#include <fmt/format.h>

#include "engine/EngineTest.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Devices.h"

namespace engine {
namespace {

class FingersTest : public EngineTest {
protected:
    FingersTest() {
        fingers.OnDown.Subscribe(&notes, &Notes::Down);
        fingers.OnUp.Subscribe(&notes, &Notes::Up);
        fingers.OnTap.Subscribe(&notes, &Notes::Tap);
        fingers.OnMoved.Subscribe(&notes, &Notes::Moved);
        fingers.OnGesture.Subscribe(&notes, &Notes::Gesture);
    }

    /// The events of the next frame: "down 0, gesture".
    std::string Frame() {
        notes.text.clear();
        RunFrames(1);
        return notes.text;
    }

    struct Notes : Tracked {
        void Down(const Finger& finger) { Add("down", finger); }
        void Up(const Finger& finger) { Add("up", finger); }
        void Tap(const Finger& finger) { Add("tap", finger); }
        void Moved(const Finger& finger) { Add("moved", finger); }
        void Gesture() { text += text.empty() ? "gesture" : ", gesture"; }
        void Add(const char* what, const Finger& finger) {
            text += fmt::format("{}{} {}", text.empty() ? "" : ", ", what, finger.index);
        }
        std::string text;
    };

    Devices& devices = world.Part<Devices>();
    Fingers& fingers = world.Part<Fingers>();
    Notes notes;
};

TEST_F(FingersTest, AQuickTouchIsATap) {
    devices.FingerDown(0, {10, 20});
    // The finger lifts one pixel beside its start, so a move is told before the up. The tap comes
    // last, and no gesture follows since no finger is left.
    devices.FingerUp(0, {11, 20});
    EXPECT_EQ(Frame(), "down 0, moved 0, up 0, tap 0");
    EXPECT_EQ(Frame(), "");

    devices.FingerDown(0, {10, 20});
    EXPECT_EQ(Frame(), "down 0, gesture");
    RunSeconds(0.2);
    devices.FingerUp(0, {10, 20});
    EXPECT_EQ(Frame(), "up 0, tap 0");
}

TEST_F(FingersTest, ALongOrWideTouchIsNone) {
    devices.FingerDown(0, {10, 20});
    // A touch of about 0.2 seconds was still a tap and one of 0.4 isn't, so the limit lies in
    // between. isTap is already false while the finger is down.
    RunSeconds(0.4);
    EXPECT_FALSE(fingers.Down()[0].isTap);
    devices.FingerUp(0, {10, 20});
    EXPECT_EQ(Frame(), "up 0");

    world.Part<Screen>().SetDotsPerInch(300);
    // At 300 dots per inch, 23 pixels are about 0.077 inches and still a tap, while 25 are about
    // 0.083 and too wide.
    for (auto [pixels, expected] : {std::pair{23, "moved 0, up 0, tap 0"}, {25, "moved 0, up 0"}}) {
        devices.FingerDown(0, {10, 20});
        RunFrames(1);
        devices.FingerMoved(0, {10 + pixels, 20});
        EXPECT_EQ(Frame(), "moved 0, gesture");
        devices.FingerUp(0, {10, 20});  // moving back doesn't turn it into a tap again
        EXPECT_EQ(Frame(), expected);
    }
}

TEST_F(FingersTest, AFingerKnowsWhereItCameFrom) {
    devices.FingerDown(0, {10, 20});
    RunFrames(1);
    devices.FingerMoved(0, {20, 20});
    RunFrames(1);
    devices.FingerMoved(0, {30, 25});
    RunFrames(1);
    // The reference is read again after another frame, so a finger has to stay where it is in the
    // list while it is down.
    const Finger& finger = fingers.Down()[0];
    EXPECT_EQ(finger.start, glm::vec2(10, 20));
    EXPECT_EQ(finger.previous, glm::vec2(20, 20));
    EXPECT_EQ(finger.place, glm::vec2(30, 25));
    // The frame of the touch counts as zero, so three frames make two frame lengths.
    EXPECT_NEAR(finger.downSeconds, 2 * frameSeconds, 1e-6);
    RunFrames(1);
    // Without a new move, previous catches up with place, and their difference becomes zero.
    EXPECT_EQ(finger.previous, glm::vec2(30, 25));
}

TEST_F(FingersTest, TheHeldMouseIsAFinger) {
    devices.MoveMouse({5, 5});
    EXPECT_EQ(Frame(), "");
    devices.Press(MouseControl::Left);
    devices.MoveMouse({100, 5});
    // The mouse has the index -1. Its press comes before the move to (100, 5), so the finger
    // starts at (5, 5).
    EXPECT_EQ(Frame(), "down -1, moved -1, gesture");
    EXPECT_EQ(fingers.Down()[0].start, glm::vec2(5, 5));
    devices.Release(MouseControl::Left);
    EXPECT_EQ(Frame(), "up -1");
}

TEST_F(FingersTest, ReleasingAllFingersIsNoTap) {
    devices.FingerDown(0, {10, 20});
    devices.FingerDown(1, {90, 20});
    RunFrames(1);
    devices.ReleaseAll();
    EXPECT_EQ(Frame(), "up 1, up 0");
    // The finger is already gone, so lifting it late changes nothing.
    devices.FingerUp(0, {10, 20});
    EXPECT_EQ(Frame(), "");
}

TEST_F(FingersTest, KnowsWhichFingersStartedOverTheUi) {
    struct LeftHalf : Tracked, UiArea {
        bool Covers(glm::vec2 place) const override { return place.x < 640; }
    } ui;
    fingers.SetUiArea(&ui);
    devices.FingerDown(0, {10, 20});
    devices.FingerDown(1, {700, 20});
    RunFrames(1);
    devices.FingerMoved(0, {700, 20});
    RunFrames(1);
    // This is settled at the touch and survives the move from x = 10 to x = 700, while IsOverUi
    // looks at the place it is given.
    EXPECT_TRUE(fingers.Down()[0].startedOverUi);
    EXPECT_FALSE(fingers.IsOverUi(fingers.Down()[0].place));
    EXPECT_FALSE(fingers.Down()[1].startedOverUi);
}

}  // namespace
}  // namespace engine
