#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "app/App.h"
#include "engine/basics/Color.h"
#include "engine/locales/Locales.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

using namespace engine;

/// Plays tapes through the whole game, and checks what is on the screen.
class PlayTest : public testing::Test {
protected:
    PlayTest() {
        const auto* test = testing::UnitTest::GetInstance()->current_test_info();
        home = testing::TempDir() + test->name() + std::to_string(getpid());
        std::filesystem::create_directories(home);
        line.home = home;
        line.isOffscreen = true;
        line.size = {640, 360};
    }
    ~PlayTest() override { std::filesystem::remove_all(home); }

    void Play(const std::string& scene, const std::string& tape) {
        line.scene = scene;
        line.tape = home + "/tape";
        std::ofstream(line.tape) << tape;
        app.emplace(line);
        ASSERT_TRUE(app->Run());
    }

    glm::vec2 PlaceOf(const std::string& name) {
        return glm::vec2(World::Current().scenes.FindObject(name)->transform.WorldPosition());
    }

    /// The share of the picture that has about this colour.
    double ShareOf(const Color& color) {
        Pixels picture = app->TakePicture();
        size_t count = 0;
        for (uint32_t pixel : picture.data) {
            auto isNear = [&](int shift, float part) {
                return std::abs(float(pixel >> shift & 255) / 255 - part) < 0.02f;
            };
            count += isNear(0, color.r) && isNear(8, color.g) && isNear(16, color.b);
        }
        return double(count) / double(picture.data.size());
    }

    std::string home;
    CommandLine line;
    std::optional<App> app;
};

TEST_F(PlayTest, TheMascotIsVisibleAndWalksToATap) {
    Play("scenes/playground.json", "tape 1\nseed 1\nframe 5 tap 150 190\nframe 150 end\n");
    EXPECT_NEAR(PlaceOf("Quib").x, -2.9f, 0.1f);
    EXPECT_NEAR(PlaceOf("Quib").y, -3, 0.1f);
    EXPECT_GT(ShareOf({1, 0.776f, 0.361f, 1}), 0.02) << "too little of the mascot's yellow";
    EXPECT_GT(ShareOf({1, 0.945f, 0.812f, 1}), 0.1) << "too little of the panel's paper";
}

TEST_F(PlayTest, TheTitleShowsTheHouseInTheMoonlight) {
    Play("scenes/title.json", "tape 1\nseed 1\nframe 6 end\n");
    EXPECT_GT(ShareOf({0.278f, 0.439f, 0.486f, 1}), 0.02) << "too little of the hill's green";
}

TEST_F(PlayTest, SpeaksThePlayersLanguageButTapesAreTheSameEverywhere) {
    for (const char* name : {"LANG", "LANGUAGE"})
        setenv(name, "ja_JP.UTF-8", 1);
    auto language = [&] { return World::Current().Part<Locales>().Selected()->Code(); };
    app.emplace(line);
    EXPECT_EQ(language(), "ja");
    line.frames = 1;
    app.emplace(line);
    EXPECT_EQ(language(), "en");
    for (const char* name : {"LANG", "LANGUAGE"})
        unsetenv(name);
}

TEST_F(PlayTest, EveryNthFrameIsShotAndLooksAsIfAllHadBeenDrawn) {
    line.scene = "scenes/title.json";
    line.frames = 30;
    line.shot = home + "/all.png";
    ASSERT_TRUE(App(line).Run());
    line.shot = home + "/some.png";
    line.every = 15;
    ASSERT_TRUE(App(line).Run());
    auto bytes = [&](const std::string& name) {
        std::ifstream file(home + "/" + name, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    };
    EXPECT_FALSE(bytes("some-00015.png").empty());
    EXPECT_TRUE(bytes("some-00030.png") == bytes("all.png"));
    EXPECT_TRUE(bytes("some.png").empty());
}

TEST_F(PlayTest, AFailedRequestIsNotReportedAsSuccess) {
    line.frames = 1;
    std::vector<std::pair<std::string CommandLine::*, std::string>> cases = {
        {&CommandLine::scene, home + "/none.json"},
        {&CommandLine::tape, home + "/none/tape"},
        {&CommandLine::record, home + "/none/tape"},
        {&CommandLine::shot, home + "/none/shot.png"}};
    // On other systems this would create a plain file, and writing would succeed.
    if (std::filesystem::is_character_file("/dev/full"))
        cases.emplace_back(&CommandLine::record, "/dev/full");
    for (const auto& [option, path] : cases) {
        CommandLine asked = line;
        asked.*option = path;
        EXPECT_FALSE(App(asked).Run()) << path;
    }
    EXPECT_TRUE(App(line).Run());
}

}  // namespace
}  // namespace quib
