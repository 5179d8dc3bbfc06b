/*
 * Checks the statistics display: the gestures, keys and option that show it, the lines it gains by
 * tapping, and the figures it writes. StatsManager switches the display on and off, while Stats
 * holds the lines and can also be created without it. Tests read the text objects below the
 * current Stats instance, so one must exist before Lines is called.
 */
#include "workshop/stats/Stats.h"

#include "engine/EngineTest.h"
#include "engine/input/Devices.h"
#include "engine/ui/UiText.h"
#include "options/RuntimeProfile.h"
#include "workshop/stats/StatsManager.h"
#include "workshop/stats/StatsModules.h"

namespace quib {
namespace {

class StatsTest : public EngineTest {
protected:
    // All fingers go down before the frame runs, so they count as one touch together. Lifting them
    // and running another frame leaves a clean start for the next call.
    void PutDownFingers(int count) {
        auto& devices = world.Part<Devices>();
        for (int finger = 0; finger < count; ++finger)
            devices.FingerDown(finger, {100 * finger, 100});
        RunFrames(1);
        for (int finger = 0; finger < count; ++finger)
            devices.FingerUp(finger, {100 * finger, 100});
        RunFrames(1);
    }
    std::vector<std::string> Lines() const {
        std::vector<std::string> lines;
        for (const UiText* text : Stats::Instance()->Owner().AllInChildren<UiText>())
            lines.push_back(text->Text());
        return lines;
    }

    StatsManager& manager = Make<StatsManager>();
};

TEST_F(StatsTest, FiveFingersOrTwoKeysShowAndHideThem) {
    PutDownFingers(4);
    EXPECT_FALSE(manager.ShowStats());
    PutDownFingers(5);
    EXPECT_TRUE(manager.ShowStats());
    PutDownFingers(5);
    EXPECT_FALSE(manager.ShowStats());
    world.Part<Devices>().Press(Key::LeftAlt);
    // Alt gets a frame of its own, so it is already down when S arrives.
    RunFrames(1);
    world.Part<Devices>().Press(Key::S);
    RunFrames(2);
    EXPECT_TRUE(manager.ShowStats());
}

TEST_F(StatsTest, AnOptionShowsThemFromTheStart) {
    auto& profile = world.Part<RuntimeProfile>();
    for (const char* isShown : {"yes", "no"}) {
        profile.GetOption("Stats")->Load(isShown);
        profile.Apply();
        EXPECT_EQ(manager.ShowStats(), std::string(isShown) == "yes");
    }
}

TEST_F(StatsTest, EachTapAddsALineAndTheOneAfterTheLastHidesThem) {
    manager.SetShowStats(true);
    EXPECT_EQ(Lines(), std::vector<std::string>{"_ fps (min: _, max: _)"});
    // One line is there from the start, so four taps lead to five lines and the fifth tap hides
    // the display.
    for (size_t lines = 2; lines <= 5; ++lines) {
        Stats::Instance()->OnPointerClick({});
        EXPECT_EQ(Lines().size(), lines);
    }
    // The figures need more than a second of measuring to replace the placeholders.
    RunSeconds(1.1);
    EXPECT_TRUE(Lines()[1].starts_with("FPS Level")) << Lines()[1];
    Stats::Instance()->OnPointerClick({});
    EXPECT_FALSE(manager.ShowStats());
    RunFrames(1);
    manager.SetShowStats(true);
    // Showing it again starts over with one line, not with the five from before.
    EXPECT_EQ(Lines().size(), 1);
}

TEST_F(StatsTest, WithoutTheManagerTheyBeginWithTheUsualLines) {
    // Set before the instance is created, so that the text added at the end takes layer 5 from it.
    World::Current().Part<Stats::Defaults>().defaultStyling.uiLayer = 5;
    Stats& stats = Stats::CreateInstance();
    EXPECT_EQ(Lines().size(), 4);
    EXPECT_EQ(Lines()[0], "_ fps (min: _, max: _)");
    EXPECT_TRUE(Lines()[1].starts_with("Heap")) << Lines()[1];
    EXPECT_TRUE(stats.GetModule<Stats::GraphicsInfo>());
    EXPECT_FALSE(stats.GetModule<StatsInfo>());
    EXPECT_EQ(stats.AddText().Owner().Layer(), 5);
}

TEST_F(StatsTest, CountTheFramesOfEachSecond) {
    RunFrames(60);
    manager.SetShowStats(true);
    RunSeconds(1.1);
    // The 60 frames run before the display was shown must not swell the count.
    EXPECT_TRUE(Lines()[0].starts_with("50 fps")) << Lines()[0];
}

TEST_F(StatsTest, SizesAreWrittenInTheLargestUnitThatFits) {
    // Units step by 1024: 1536 / 1024 gives 1.50 GB, and 1 << 20 megabytes divided twice gives
    // 1.00 TB. Megabytes stay whole, and a negative size counts as unknown.
    const std::pair<int, const char*> cases[] = {
        {-1, "? MB"}, {512, "512 MB"}, {1536, "1.50 GB"}, {3072, "3.00 GB"}, {1 << 20, "1.00 TB"}};
    for (const auto& [megabytes, text] : cases)
        EXPECT_EQ(FormatSize(megabytes), text);
}

}  // namespace
}  // namespace quib
