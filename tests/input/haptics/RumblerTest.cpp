/*
 * Checks how playing patterns become motor strengths on a gamepad or one vibration command on a
 * phone. Each test first makes a device the one in hand, by a button press or a finger, because a
 * connected device alone gets no rumble. It then fills the patterns of the fixture, plays them
 * through the static calls of the Rumbler and reads the result from the fake device. Gamepad
 * strengths follow the frames that are run, whereas the phone has its whole command as soon as
 * Play returns.
 */
#include "input/haptics/Rumbler.h"

#include "engine/frame/Rehearsal.h"
#include "input/InputTest.h"
#include "input/haptics/AndroidRumbler.h"
#include "input/haptics/GamepadRumbler.h"

namespace quib {
namespace {

/// A phone that logs the commands to its vibrator.
struct FakeVibrator : Vibrator {
    bool HasVibrator() const override { return true; }
    bool HasAmplitudeControl() const override { return hasAmplitudeControl; }
    void Vibrate(const std::vector<int64_t>& newTimings, const std::vector<int>& newAmplitudes) override {
        timings = newTimings;
        amplitudes = newAmplitudes;
    }
    void Cancel() override {
        timings.clear();
        amplitudes.clear();
    }

    bool hasAmplitudeControl = true;
    // Holds just the latest command, since each Vibrate overwrites both lists. Cancel empties
    // them, so empty timings mean that the phone is still.
    std::vector<int64_t> timings;
    std::vector<int> amplitudes;
};

class RumblerTest : public InputTest {
protected:
    // Gives each motor a single value, which stays the same for the whole duration. Tests that
    // need a change over time assign two values afterwards.
    static void Fill(RumblePattern& pattern, float duration, float low, float high) {
        pattern.duration = duration;
        pattern.lowFrequencyStrength = {low};
        pattern.highFrequencyStrength = {high};
    }

    // Pressing and releasing a button is what makes this gamepad the device in hand, and the frame
    // lets the input system notice it.
    void TakeGamepad(int number = 1) {
        devices.Press(GamepadControl::South, number);
        devices.Release(GamepadControl::South, number);
        RunFrames(1);
    }
    // The rumbler is registered for touch input, so it becomes active only once a finger has
    // touched the screen.
    void TakePhone(AndroidRumbler& rumbler) {
        input->Rumblers().AddRumbleDevice(rumbler, InputTypeMask::Touch, 0);
        devices.FingerDown(0, {5, 5});
        RunFrames(1);
    }
    glm::vec2 Motors(int number = 1) { return devices.Find(DeviceKind::Gamepad, number)->Motors(); }

    RumblePattern one, other;
};

TEST_F(RumblerTest, PatternsAreMixedAndCompressed) {
    TakeGamepad();
    Fill(one, 0.1f, 0.4f, 0.1f);
    Fill(other, 0.2f, 0.6f, 0.1f);
    // Two values make the strength run evenly from full to nothing over the 0.2 seconds of the
    // pattern.
    other.strengthFactor = {1, 0};
    Rumbler::Play(&one);
    Rumbler::Play(&other);
    RunFrames(1);
    const float fading = 1 - float(frameSeconds) / 0.2f;
    // The strengths are added, and what exceeds 0.6 counts only a fifth. With frames of 0.02
    // seconds, fading is 0.9, the sum is 0.4 + 0.54 = 0.94, and the motor gets 0.6 + 0.2 * 0.34 =
    // 0.668. The other motor stays below the limit with 0.1 + 0.09 = 0.19, so its sum is passed on
    // unchanged.
    EXPECT_NEAR(Motors().x, 0.6f + 0.2f * (0.4f + 0.6f * fading - 0.6f), 0.001f);
    EXPECT_NEAR(Motors().y, 0.1f + 0.1f * fading, 0.001f);
    Rumbler::Current().strength = 0.5f;
    RunSeconds(0.1);
    // After 0.12 seconds only the fading pattern is left, at 0.6 * 0.4 = 0.24, and the overall
    // strength halves that to 0.12.
    EXPECT_NEAR(Motors().x, 0.5f * 0.6f * (1 - 0.12f / 0.2f), 0.001f) << "the first one is over";
    RunSeconds(0.1);
    EXPECT_EQ(Motors(), glm::vec2(0));
}

TEST_F(RumblerTest, PatternsRepeatAsOftenAsAsked) {
    TakeGamepad();
    Fill(one, 0.1f, 0.5f, 0);
    // The last argument counts the repeats after the first pass, so 2 means three passes of 0.1
    // seconds: still playing at 0.28, over at 0.32. A value of -1 repeats until Stop.
    Rumbler::Play(&one, 1, 1, 2);
    RunSeconds(0.28);
    EXPECT_TRUE(Rumbler::IsPlaying(&one));
    RunSeconds(0.04);
    EXPECT_FALSE(Rumbler::IsPlaying(&one));

    Rumbler::Play(&one, 1, 1, -1);
    RunSeconds(5);
    EXPECT_EQ(Motors(), glm::vec2(0.5f, 0));
    Rumbler::Stop(&one);
    EXPECT_EQ(Motors(), glm::vec2(0)) << "at once";

    // An endless pattern without duration must not keep the player busy forever, so it ends within
    // one frame.
    Fill(one, 0, 1, 1);
    Rumbler::Play(&one, 1, 1, -1);
    RunFrames(1);
    EXPECT_FALSE(Rumbler::IsPlaying(&one)) << "what takes no time is over";
}

TEST_F(RumblerTest, NoGamepadRumblesOnThatIsLetGoOf) {
    TakeGamepad(1);
    Fill(one, 10, 0.5f, 0.5f);
    Rumbler::Play(&one);
    RunFrames(1);
    TakeGamepad(2);
    EXPECT_EQ(Motors(1), glm::vec2(0));
    EXPECT_EQ(Motors(2), glm::vec2(0.5f));

    // The pattern is still playing, so it moves on to the remaining gamepad without another call
    // of Play.
    devices.Disconnect(DeviceKind::Gamepad, 2);
    RunFrames(1);
    EXPECT_EQ(Motors(1), glm::vec2(0.5f)) << "the one that is left";
    // No frame is run here: switching off the input object has to silence the motors by itself.
    input->Owner().SetActive(false);
    EXPECT_EQ(Motors(1), glm::vec2(0));
}

TEST_F(RumblerTest, TheDeviceInHandRumbles) {
    Rumbler& rumbler = Rumbler::Current();
    EXPECT_EQ(input->Rumblers().GetActiveOrReadyRumbleDevice(), nullptr);
    devices.Connect(DeviceKind::Gamepad);
    RunFrames(1);
    EXPECT_EQ(rumbler.ActiveDevice(), nullptr);
    // A gamepad that is connected but unused is ready, not active.
    EXPECT_EQ(input->Rumblers().GetActiveOrReadyRumbleDevice()->Name(), "GamepadRumbler")
        << "the options can show it";
    TakeGamepad();
    EXPECT_EQ(rumbler.ActiveDevice()->Name(), "GamepadRumbler");
    Fill(one, 10, 0.5f, 0.5f);
    Rumbler::Play(&one);
    RunFrames(1);
    // A key press puts the keyboard in hand, which has no rumble device, so the motors stop
    // although the pattern would last 10 seconds.
    PressAndRelease(Key::Enter);
    EXPECT_EQ(rumbler.ActiveDevice(), nullptr);
    EXPECT_EQ(Motors(), glm::vec2(0));
}

TEST_F(RumblerTest, PatternsForOtherPlatformsAreNotPlayed) {
    TakeGamepad();
    Fill(one, 1, 1, 1);
    // The platform is compared when Play is called, and a pattern for other platforms does not
    // start at all.
    one.platform = RumblePlatform::Android | RumblePlatform::iOS;
    Rumbler::Play(&one);
    EXPECT_FALSE(Rumbler::IsPlaying(&one));
    Rumbler::Current().SetCurrentPlatform(RumblePlatform::Android);
    Rumbler::Play(&one);
    EXPECT_TRUE(Rumbler::IsPlaying(&one));
}

TEST_F(RumblerTest, APhoneIsToldAllOfThePatternAtOnce) {
    FakeVibrator phone;
    AndroidRumbler rumbler(phone);
    TakePhone(rumbler);
    Fill(one, 0.1f, 0.5f, 0.2f);
    Rumbler::Play(&one);
    // Times are in milliseconds, with a silent step of 4 before and after. The stronger of the two
    // motors counts: 0.5 * 255 = 127.5, cut to 127.
    EXPECT_EQ(phone.timings, (std::vector<int64_t>{4, 100, 4}));
    EXPECT_EQ(phone.amplitudes, (std::vector<int>{0, 127, 0}));
    Rumbler::Play(&one, 3);
    EXPECT_EQ(phone.amplitudes, (std::vector<int>{0, 255, 0})) << "more than all is no amplitude";

    Fill(other, 0.02f, 0, 0);
    other.highFrequencyStrength = {1, 0};
    Rumbler::Play(&other);
    // After the silent step, the 20 milliseconds are split into five steps of 4, with strengths 1,
    // 0.75, 0.5, 0.25 and 0. For example, 0.75 * 255 = 191.25 becomes 191.
    EXPECT_EQ(phone.timings, (std::vector<int64_t>{4, 4, 4, 4, 4, 4}));
    EXPECT_EQ(phone.amplitudes, (std::vector<int>{0, 255, 191, 127, 63, 0}));
    Rumbler::StopAll();
    EXPECT_TRUE(phone.timings.empty());
}

TEST_F(RumblerTest, APhoneDoesntShakeWhileAPlanIsOnlyRehearsed) {
    FakeVibrator phone;
    AndroidRumbler rumbler(phone);
    TakePhone(rumbler);
    Fill(one, 0.1f, 0.5f, 0.2f);
    Rehearsal rehearsal([&](const std::string&) {
        // Play is called as usual, but during a rehearsal no command may reach the vibrator, so
        // its timings stay empty.
        Rumbler::Play(&one);
        return std::string(phone.timings.empty() ? "still" : "shaking");
    });
    rehearsal.Ask("");
    EXPECT_EQ(rehearsal.Answer(), "still");
}

TEST_F(RumblerTest, APhoneThatIsOnlyOnOrOffStaysQuiet) {
    FakeVibrator phone;
    phone.hasAmplitudeControl = false;
    AndroidRumbler rumbler(phone);
    TakePhone(rumbler);
    EXPECT_NE(TakeErrors().find("no amplitude control"), std::string::npos);
    EXPECT_EQ(Rumbler::Current().ActiveDevice(), nullptr);
}

TEST_F(RumblerTest, TheLibraryOfTheGameKnowsAllPresets) {
    RumbleLibrary& library = *input->rumbles;
    EXPECT_EQ(RumbleLibrary::GetLibraries(), std::vector{&library});
    for (const auto& preset : ValuesOf<RumbleLibrary::Preset>()) {
        const RumblePattern* pattern = library.GetPreset(RumbleLibrary::Preset(preset.value));
        // The preset with value 0 has no pattern to check.
        if (preset.value == 0) continue;
        ASSERT_TRUE(pattern) << preset.name;
        EXPECT_GT(pattern->duration, 0) << preset.name;
        EXPECT_EQ(library.NameOfPatternInLibrary(*pattern), preset.name);
    }
    // Presets are found by name, whatever the case, or by their number written as text.
    EXPECT_EQ(library.GetPreset("heavyimpact"), library.heavyImpact.Get());
    EXPECT_EQ(library.GetPreset("7"), library.heavyImpact.Get());
    EXPECT_EQ(library.GetPreset("thunder"), nullptr);
    library.patterns = {{"HeavyImpact", library.selection}};
    EXPECT_EQ(library.GetPreset("heavyImpact"), library.selection.Get()) << "the game's own ones come first";
}

}  // namespace
}  // namespace quib
