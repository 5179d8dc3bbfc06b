/*
 * Feeds raw input to Devices and compares the events it sends with short texts. Input such as
 * Press or MoveMouse only waits in line until the next frame, which turns it into connection and
 * control events. The fixture's Notes writes these down in their order, and Frame returns those of
 * one frame. Several tests also ask Devices for its state after the frame, which has to agree with
 * the events.
 */
#include "engine/input/Devices.h"

#include <fmt/format.h>

#include "engine/EngineTest.h"
#include "engine/TestListener.h"

namespace engine {
namespace {

class DevicesTest : public EngineTest {
protected:
    DevicesTest() {
        devices.OnControlChanged.Subscribe(&notes, &Notes::Changed);
        devices.OnConnectionChanged.Subscribe(&notes, &Notes::Connected);
    }

    /// The events of the next frame: "space 1, space 0".
    std::string Frame() {
        notes.text.clear();
        RunFrames(1);
        return notes.text;
    }

    struct Notes : Tracked {
        void Changed(Device* device, Control control) {
            glm::vec2 value = device->Value(control);
            // A y of zero is left out, so a delta of (1, 0) reads "delta 1" and a released stick
            // reads "leftStick 0".
            Add(fmt::format("{} {}", control.Name(), value.x) + (value.y ? fmt::format(" {}", value.y) : ""));
        }
        void Connected(Device* device, bool isConnected) {
            // A device is already alive when its connection is told and no longer alive when its
            // loss is told, though the listener can still read its layout.
            EXPECT_EQ(device->IsAlive(), isConnected);
            Add((isConnected ? "+" : "-") + device->Layout());
        }
        void Add(const std::string& note) { text += (text.empty() ? "" : ", ") + note; }
        std::string text;
    };

    Devices& devices = world.Part<Devices>();
    Notes notes;
};

TEST_F(DevicesTest, APressAndAReleaseInOneFrameAreBothSeen) {
    devices.Press(Key::Space);
    devices.Release(Key::Space);
    // The press is still waiting for a frame. Afterwards WasPressed holds for that one frame, even
    // though the key is up again by its end.
    EXPECT_FALSE(devices.WasPressed(Key::Space));
    EXPECT_EQ(Frame(), "+Keyboard, space 1, space 0");
    EXPECT_TRUE(devices.WasPressed(Key::Space));
    EXPECT_FALSE(devices.IsPressed(Key::Space));
    EXPECT_EQ(Frame(), "");
    EXPECT_FALSE(devices.WasPressed(Key::Space));
}

TEST_F(DevicesTest, TheMouseTellsWhereItIsAndHowFarItCame) {
    devices.MoveMouse({100, 50});
    EXPECT_EQ(Frame(), "+Mouse, position 100 50");  // no movement, since the previous position is unknown
    devices.MoveMouse({101, 50});
    devices.MoveMouse({104, 51});
    devices.Scroll({0, 1});
    devices.Scroll({0, 2});
    // Moves within a frame are merged: from (100, 50) to (104, 51) makes a delta of 4 1, and the
    // scrolls of 1 and 2 add up to 3. Both fall back to 0 in a frame without new input, which is
    // an event as well.
    EXPECT_EQ(Frame(), "position 104 51, delta 4 1, scroll 0 3");
    devices.MoveMouse({105, 51});
    EXPECT_EQ(Frame(), "position 105 51, delta 1, scroll 0");
    EXPECT_EQ(Frame(), "delta 0");
    EXPECT_EQ(devices.MousePosition(), glm::vec2(105, 51));
}

TEST_F(DevicesTest, TheTouchscreenFollowsItsFirstFinger) {
    devices.FingerDown(0, {10, 20});
    devices.FingerDown(1, {500, 500});
    EXPECT_EQ(Frame(), "+Touchscreen, position 10 20, press 1");
    devices.FingerMoved(1, {510, 500});
    devices.FingerMoved(0, {12, 20});
    EXPECT_EQ(Frame(), "position 12 20, delta 2");
    devices.FingerUp(0, {12, 20});
    devices.FingerMoved(1, {520, 500});
    // The second finger doesn't take over when the first one lifts. A later touch starts without a
    // delta, however far it is from the last position.
    EXPECT_EQ(Frame(), "press 0, delta 0");
    devices.FingerUp(1, {520, 500});
    devices.FingerDown(0, {300, 300});
    EXPECT_EQ(Frame(), "position 300 300, press 1");
}

TEST_F(DevicesTest, AnUnpluggedGamepadReleasesItsControls) {
    devices.Connect(DeviceKind::Gamepad, 1, "XboxGamepad");
    devices.Press(GamepadControl::South);
    devices.Set(GamepadControl::LeftStick, {-1, 0.5});
    EXPECT_EQ(Frame(), "+XboxGamepad, south 1, leftStick -1 0.5");
    Ref<Device> gamepad = devices.CurrentGamepad();
    devices.Disconnect(DeviceKind::Gamepad);
    // The controls are released before the device goes, so whoever follows a control hears its
    // end. The Ref is empty afterwards.
    EXPECT_EQ(Frame(), "south 0, leftStick 0, -XboxGamepad");
    EXPECT_FALSE(gamepad);
    EXPECT_FALSE(devices.Has(DeviceKind::Gamepad));
}

TEST_F(DevicesTest, TheCurrentGamepadIsTheOneUsedLast) {
    EXPECT_EQ(devices.CurrentGamepad(), nullptr);
    devices.Connect(DeviceKind::Gamepad, 1);
    devices.Connect(DeviceKind::Gamepad, 2);
    RunFrames(1);
    // Connecting counts as use, so the newest gamepad leads until another one is pressed. When the
    // current one is unplugged, the remaining one follows.
    EXPECT_EQ(devices.CurrentGamepad()->Number(), 2);
    devices.Press(GamepadControl::South, 1);
    RunFrames(1);
    EXPECT_EQ(devices.CurrentGamepad()->Number(), 1);
    devices.Disconnect(DeviceKind::Gamepad, 1);
    RunFrames(1);
    EXPECT_EQ(devices.CurrentGamepad()->Number(), 2);
}

TEST_F(DevicesTest, AllCanBeLetGoOfAtOnce) {
    devices.Press(Key::W);
    devices.MoveMouse({3, 4});
    devices.Press(MouseControl::Left);
    Frame();
    devices.ReleaseAll();
    // Only what is held is reset. The mouse keeps its position and sends no event for it.
    EXPECT_EQ(Frame(), "w 0, left 0");
    EXPECT_EQ(devices.MousePosition(), glm::vec2(3, 4));
}

TEST_F(DevicesTest, AListenerThatThrowsCostsNoOtherItsEvent) {
    Notes last;
    // This listener stands between notes and last, so last hears the events only if the exception
    // is caught for each listener. It throws once per event, hence two errors.
    const TestListener clumsy(devices.OnControlChanged, [] { throw std::runtime_error("dropped it"); });
    devices.OnControlChanged.Subscribe(&last, &Notes::Changed);
    devices.Press(Key::A);
    devices.Release(Key::A);
    RunFrames(1);
    EXPECT_EQ(last.text, "a 1, a 0");
    EXPECT_EQ(TakeErrors(), "OnControlChanged: dropped it\nOnControlChanged: dropped it\n");
}

}  // namespace
}  // namespace engine
