/*
 * Checks that the input of a run can be kept as text and played again. A TapeRecorder writes down
 * what happens in the world, and Tape::Read turns such a text back into a tape. StartFrame goes
 * before each frame of the world and gives the length that RunFrame needs. One test sends random
 * input through the whole circle and compares the two texts; the others read tapes written by
 * hand, good and broken ones.
 */
#include "engine/input/Tape.h"

#include <algorithm>
#include <sstream>

#include "engine/EngineTest.h"
#include "engine/TestListener.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Application.h"
#include "engine/input/Devices.h"
#include "engine/input/Fingers.h"
#include "engine/input/TapeRecorder.h"

namespace engine {
namespace {

class TapeTest : public EngineTest {};

/// Random input from all devices.
void Play(Devices& devices, Random& hand) {
    glm::vec2 place(hand.Range(0.0f, 1280.0f), hand.Range(0.0f, 720.0f));
    int finger = hand.Range(0, 3);
    Key key = Key(hand.Range(int(Key::A), int(Key::Z)));
    switch (hand.Range(0, 10)) {
        case 0: devices.Press(key); break;
        case 1: devices.Release(key); break;
        case 2: devices.MoveMouse(place); break;
        case 3: devices.Scroll({0, hand.Range(-2, 3)}); break;
        case 4: devices.FingerDown(finger, place); break;
        case 5: devices.FingerMoved(finger, place); break;
        case 6: devices.FingerUp(finger, place); break;
        // Dividing both axes by 1280 keeps the stick between 0 and 1; y reaches at most 720 / 1280
        // = 0.5625.
        case 7: devices.Set(GamepadControl::LeftStick, place / 1280.0f, 2); break;
        case 8: devices.ReleaseAll(); break;
        // The gamepad is connected once, before the first frame, so the stick may well be set
        // after this. That has to be played back the same way, too.
        case 9: devices.Disconnect(DeviceKind::Gamepad, 2); break;
    }
}

// Makes its own worlds, one after the other, so that nothing of the first run is left when the
// second begins. In each block the recorder is declared after the world and so goes before it.
TEST(TapeRecorderTest, ARunThatIsPlayedAgainIsTheSame) {
    std::ostringstream first;
    {
        World world;
        auto& devices = world.Part<Devices>();
        TapeRecorder recorder(first, 7);
        devices.Connect(DeviceKind::Gamepad, 2, "XboxGamepad");
        Random hand;
        for (int i = 0; i < 500; ++i) {
            for (int acts = hand.Range(0, 4); acts > 0; --acts)
                Play(devices, hand);
            if (i == 200) world.Part<Screen>().SetPixels({1920, 1080});
            // The focus is away for i = 100 to 150. Tapes count frames from 1, so the loss at i =
            // 100 is found in frame 101 below.
            world.Part<Application>().SetFocus(i < 100 || i > 150);
            world.Part<Application>().SetPaused(i == 300);
            // The frames differ in length, so the tape must keep the lengths as well as the input.
            world.RunFrame(hand.Range(0.001f, 0.3f));
        }
    }
    std::ostringstream second;
    {
        World world;
        std::optional<Tape> tape = Tape::Read(first.str(), "first");
        ASSERT_TRUE(tape);
        EXPECT_EQ(tape->Seed(), 7);
        // The seed is part of what is recorded, so the second recorder gets the one that was read.
        TapeRecorder recorder(second, tape->Seed());
        while (!tape->IsOver())
            world.RunFrame(tape->StartFrame());
    }
    EXPECT_NE(first.str().find("frame 101 focus no\n"), std::string::npos);
    // Two texts that are both empty or broken off would be equal as well, so there must be plenty
    // in the first.
    EXPECT_GT(std::ranges::count(first.str(), '\n'), 1000);
    EXPECT_EQ(first.str(), second.str());
}

TEST_F(TapeTest, CanBeWrittenByHand) {
    std::string taps;
    // Notes the finger and the frame of each tap. The click of the mouse shows up as finger -1.
    const TestListener listener(world.Part<Fingers>().OnTap, [&](const Finger& finger) {
        taps += std::to_string(finger.index) + "@" + std::to_string(world.time.Frame()) + " ";
    });
    std::optional<Tape> tape = Tape::Read(R"(
        # Somebody in a hurry
        tape 1
        frame 5 click 30 40
        frame 3 tap 640 360     # order doesn't matter
        frame 5 seconds 0.02
        frame 8 press Keyboard/escape
        frame 10 end)",
                                          "hurry.tape");
    ASSERT_TRUE(tape);
    uint32_t start = world.time.Frame();
    std::string escape;
    while (!tape->IsOver()) {
        world.RunFrame(tape->StartFrame());
        escape += world.Part<Devices>().WasPressed(Key::Escape) ? "x" : ".";
    }
    // The tap of tape frame 3 is heard before the click of frame 5, though its line stands below.
    EXPECT_EQ(taps, "0@" + std::to_string(start + 4) + " -1@" + std::to_string(start + 6) + " ");
    // One sign for each frame played: escape goes down in the eighth, and the tenth, which holds
    // the end, still runs.
    EXPECT_EQ(escape, ".......x..");
    // Frames 1 to 4 take a sixtieth of a second each. The length given in frame 5 then holds for
    // all that follow, so 6 frames take 0.02: about 0.187 seconds in total.
    EXPECT_NEAR(world.time.Exact(Clock::Unscaled), 4.0 / 60 + 6 * 0.02, 1e-9);
}

TEST_F(TapeTest, AMistakeIsReportedWithItsLine) {
    // Lines are counted from 1, empty ones included, and 0 stands for a text without any line. The
    // \x7f is a string of its own because the E after it would be read as another hex digit.
    const std::pair<const char*, const char*> cases[] = {
        {"", "a.tape:0: this is no tape"},
        {"\x7f"
         "ELF\n1\n2",
         "a.tape:1: this is no tape"},
        {"tape 2\nframe 1 dance", "a.tape:1: a newer game made this tape"},
        {"tape 1\n\nframe 1 press Keyboard/esc", "a.tape:3: this line makes no sense"},
        {"tape 1\nframe 1 press Keyboard/escape\nfra", "a.tape:3: this line makes no sense"},
        {"tape 1\nframe 0 end", "a.tape:2: this line makes no sense"},
        {"tape 1\nframe 1 tap 1", "a.tape:2: this line makes no sense"},
        {"tape 1\nframe 1 set Gamepad/leftStick nan 0", "a.tape:2: this line makes no sense"},
        {"tape 1\nframe 1 finger -1 down 0 0", "a.tape:2: this line makes no sense"},
        {"tape 1\nframe 1 press Gamepad99999999999/south", "a.tape:2: this line makes no sense"},
        {"tape 1\nframe 1 seconds -1", "a.tape:2: this line makes no sense"},
        {"tape 1\nframe 1 focus maybe", "a.tape:2: this line makes no sense"},
        {"tape 1\nframe 1 screen 100000 100000", "a.tape:2: this line makes no sense"},
        {"tape 1\nseed -1", "a.tape:2: this line makes no sense"},
    };
    for (const auto& [text, expected] : cases) {
        EXPECT_FALSE(Tape::Read(text, "a.tape")) << text;
        // Exactly one error is expected for each tape. The newer tape also has an unknown command
        // in its second line, but its version is reported first. Taking the errors empties the log
        // for the next case.
        EXPECT_EQ(TakeErrors(), std::string(expected) + "\n");
    }
}

}  // namespace
}  // namespace engine
