/*
 * Checks that the stub's events travel through the tracker into a file, one JSON object a line.
 */
#include "spare/game/GameStub.h"

#include <algorithm>

#include "engine/basics/WholeFile.h"
#include "engine/scenes/Scenes.h"
#include "game/GameTest.h"

namespace quib {
namespace {

using GameStubTest = GameTest;

TEST_F(GameStubTest, AStubShowsThatEventsArrive) {
    const std::string file = Folder() + "/events.jsonl";
    Write("tracker.json",
          R"({"name": "Tracker", "components": [{"class": "TrackerAPI", "analyticsEnabled": true,
        "config": {"class": "TrackerAPIConfig", "file": ")" +
              file + R"("}}]})");
    world.scenes.Load("tracker.json");
    // The tracker gets a frame to start before the stub exists, so that the stub's events find it
    // ready.
    RunFrames(1);
    Make<GameStub>();
    RunFrames(3);
    const std::string text = ReadWholeFile(file).value_or("");
    // Each event ends its line, so two newlines mean two events.
    EXPECT_EQ(std::ranges::count(text, '\n'), 2);
    EXPECT_NE(text.find(R"("properties":{"packageName":"")"), text.npos) << text;
}

}  // namespace
}  // namespace quib
