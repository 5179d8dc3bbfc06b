#include "engine/frame/Rehearsal.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <stdexcept>
#include <thread>

#include "engine/EngineTest.h"
#include "engine/data/Preferences.h"
#include "engine/data/WholeFile.h"
#include "engine/frame/Tasks.h"

namespace engine {
namespace {

struct RehearsalTest : EngineTest {
    ~RehearsalTest() override { std::filesystem::remove(file); }

    const std::string file = testing::TempDir() + "rehearsal" + std::to_string(getpid());
};

TEST_F(RehearsalTest, WhatItChangesIsNotChangedHere) {
    std::ofstream(file) << "kept";
    const double start = world.time.Exact(Clock::Scaled);
    int deeds = 0;
    Rehearsal rehearsal([&] {
        std::ofstream(file, std::ios::app) << " and lost";
        while (world.time.Exact(Clock::Scaled) < start + 1)
            world.RunFrame(0.25), ++deeds;
        return std::string(100'000, ' ') + std::to_string(deeds);
    });
    EXPECT_EQ(rehearsal.Answer(), std::string(100'000, ' ') + "4");
    EXPECT_EQ(deeds, 0);
    EXPECT_EQ(world.time.Exact(Clock::Scaled), start);
    EXPECT_EQ(std::filesystem::file_size(file), 4u);
}

TEST_F(RehearsalTest, WhatThePlayerKeepsStaysAsItWas) {
    const std::string folder = file + ".kept";
    auto& preferences = world.Part<Preferences>();
    preferences.SetFolder(folder);
    preferences.Set("SaveData", "ours");
    ASSERT_TRUE(preferences.Flush());
    auto files = [&] {
        std::map<std::string, std::string> all;
        for (const auto& one : std::filesystem::directory_iterator(folder))
            all[one.path().filename()] = ReadWholeFile(one.path()).value_or("");
        return all;
    };
    const auto before = files();
    Rehearsal rehearsal([&] {
        preferences.Set("SaveData", "what would be");
        preferences.Flush();
        preferences.StartFlush();
        preferences.KeepAside("SaveData", "broken");
        world.RunFrame(0.1);
        world.RunFrame(0.1);
        return std::string("over");
    });
    EXPECT_EQ(rehearsal.Answer(), "over");
    EXPECT_EQ(files(), before);
    std::filesystem::remove_all(folder);
}

TEST_F(RehearsalTest, DoesByItselfWhatThreadsDoHereAndNobodyWaitsForIt) {
    world.tasks.StartThreads(2);
    world.time.SetRealClock([] { return 0.0; });
    Rehearsal rehearsal([&] {
        bool isDone = false;
        world.tasks.Run([&] { isDone = true; });
        world.RunFrame(0.1);
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        return std::string(isDone ? "done" : "left");
    });
    std::optional<std::string> answer = rehearsal.Answer();
    EXPECT_FALSE(answer);
    while (!(answer = rehearsal.Answer()))
        std::this_thread::yield();
    EXPECT_EQ(answer, "done");
}

TEST_F(RehearsalTest, OneThatFailsTellsNothingAndOneWithoutAnEndIsGivenUp) {
    Rehearsal failing([]() -> std::string { throw std::runtime_error("mistake"); });
    EXPECT_EQ(failing.Answer(), "");
    const Rehearsal endless([]() -> std::string {
        for (;;)
            pause();
    });
}

}  // namespace
}  // namespace engine
