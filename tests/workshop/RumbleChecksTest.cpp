/*
 * Checks the workshop's rumble tools against a pretend phone: two toggles that show what its
 * vibrator can do, and a button that plays a pattern. The toggles depend on which rumbler is
 * active, so the test looks at them before and after the Android one is chosen. The button's
 * pattern must then arrive at the phone as a single vibration.
 */
#include "workshop/cheats/RumbleChecks.h"

#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Toggle.h"
#include "input/haptics/AndroidRumbler.h"
#include "input/haptics/Rumbler.h"
#include "ui/buttons/QuibButton.h"

namespace quib {
namespace {

// Claims both abilities and counts the calls to Vibrate, ignoring their timings and strengths.
struct Phone : Vibrator {
    bool HasVibrator() const override { return true; }
    bool HasAmplitudeControl() const override { return true; }
    void Vibrate(const std::vector<int64_t>&, const std::vector<int>&) override { ++hums; }
    void Cancel() override {}
    int hums = 0;
};

class RumbleChecksTest : public FileTest {};

TEST_F(RumbleChecksTest, ShowThePhonesAbilitiesAndTryAPattern) {
    Phone phone;
    AndroidRumbler rumbler(phone);
    Vibrator::SetCurrent(&phone);
    Write("checks.json", R"([
        {"name": "Motor", "components": [{"class": "Toggle"}, {"class": "UIAndroidRumblerDebug", "debugType": "HasVibrator"}]},
        {"name": "Softly", "components": [{"class": "Toggle"}, {"class": "UIAndroidRumblerDebug", "debugType": "HasAmplitudeControl"}]},
        {"name": "Try", "components": [{"class": "QuibButton"},
            {"class": "UIRumbleTestButton", "pattern": {"class": "RumblePattern", "duration": 0.2, "lowFrequencyStrength": [1]}}]}])");
    world.scenes.Load("checks.json");
    RunFrames(2);
    const auto isOn = [&](const char* check) {
        return world.scenes.FindObject(check)->Get<Toggle>()->IsOn();
    };
    EXPECT_FALSE(isOn("Motor") || isOn("Softly")) << "it isn't the phone that is in use";
    Rumbler::Current().SetActiveDevice(&rumbler);
    for (const char* check : {"Motor", "Softly"}) {
        auto& shown = *world.scenes.FindObject(check)->Get<UIAndroidRumblerDebug>();
        // The toggles were set while another device was active. Switching the component off and on
        // makes it read the abilities again.
        shown.SetEnabled(false);
        shown.SetEnabled(true);
        EXPECT_TRUE(isOn(check)) << check;
    }
    world.scenes.FindObject("Try")->Get<QuibButton>()->Press();
    RunFrames(1);
    EXPECT_EQ(phone.hums, 1);
    // The phone lives on the stack, so Vibrator must let go of its address before the test
    // returns.
    Vibrator::SetCurrent(nullptr);
}

}  // namespace
}  // namespace quib
