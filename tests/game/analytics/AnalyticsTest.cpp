/*
 * Follows analytics events from the game to the services that take them. An event is sent through
 * the Analytics service to the registered backends, and each backend decides by its own names what
 * it gets. The tracker is one of them: it comes from a scene, collects events and writes them as
 * lines of JSON to a file. The tests compare either the text a listening backend noted or the
 * contents of that file, which may exist only if something was to be written.
 */
#include "game/analytics/Analytics.h"

#include <algorithm>
#include <filesystem>
#include <sstream>

#include "engine/basics/WholeFile.h"
#include "engine/frame/Application.h"
#include "engine/frame/Rehearsal.h"
#include "engine/scenes/Scenes.h"
#include "game/GameTest.h"
#include "game/analytics/EventFile.h"
#include "game/analytics/QuibAnalytics.h"
#include "game/analytics/TrackerAPI.h"
#include "game/analytics/TrackerAnalytics.h"
#include "game/platform/Platformer.h"

namespace quib {
namespace {

// Notes an event as its name followed by key=value pairs in the order they arrive, so a check
// covers the order, too.
class Listening : public Tracked, public AnalyticsBackend {
public:
    std::string Identifier() const override { return "SwitchAnalytics"; }
    void OnEvent(const std::string& name, const AnalyticsAttributes& attributes) override {
        heard += name;
        for (const auto& [key, value] : attributes)
            heard += " " + key + "=" + value;
        heard += "\n";
    }
    std::string heard;
};

class AnalyticsTest : public GameTest {
protected:
    // Builds a scene with a TrackerAPI whose file lies in the test's folder. The frame lets the
    // scene load before the tracker is looked for, and the backend is registered only after that.
    // ASSERT_TRUE needs a function that returns nothing, and on failure it leaves only this one,
    // not the test.
    void UseTracker(bool isEnabled) {
        Write("tracker.json",
              R"({"name": "Tracker", "components": [{"class": "TrackerAPI", "analyticsEnabled": )" +
                  std::string(isEnabled ? "true" : "false") +
                  R"(, "config": {"class": "TrackerAPIConfig", "file": ")" + File() + R"("}}]})");
        world.scenes.Load("tracker.json");
        RunFrames(1);
        ASSERT_TRUE(TrackerAnalytics::IsAvailable());
        Platformer::Current().UseService<Analytics>();
        Platformer::Current().RegisterBackend(backend);
    }
    std::string File() { return Folder() + "/events.jsonl"; }

    TrackerAnalytics backend;
};

TEST_F(AnalyticsTest, EachServiceGetsItsEventsUnderItsOwnNames) {
    // With no service in use, sending has to do nothing.
    QuibAnalytics::ItemFound{.identifier = "nobody listens"}.Send();
    Listening listening;
    Platformer::Current().UseService<Analytics>();
    Platformer::Current().RegisterBackend(listening);
    QuibAnalytics::LevelEnd end{.levelIdentifier = "d",
                                .type = QuibAnalytics::LevelEnd::EndType::Death,
                                .locationQuib = {1, 2},
                                .locationZendri = {3, 4},
                                .duration = 12.5f};
    end.Send();
    // Until it is set, the attribute is left out entirely rather than sent empty.
    end.killedBy = "Chomper";
    end.Send();
    QuibAnalytics::GameCompleted().Send();
    const std::string sent =
        "level_end level_identifier=d type=Death location_quib_x=1 location_quib_y=2 location_zendri_x=3 "
        "location_zendri_y=4 duration=12.5";
    // GameCompleted is missing, as this service has no name for it.
    EXPECT_EQ(listening.heard, sent + "\n" + sent + " killed_by=Chomper\n");
}

TEST_F(AnalyticsTest, TheTrackerWritesTheEndOfTheGameToItsFile) {
    UseTracker(true);
    QuibAnalytics::ItemFound{.identifier = "Quib"}.Send();
    RunFrames(3);
    // The tracker doesn't take ItemFound, so there isn't even an empty file. The single line
    // counted below shows that the event wasn't just late.
    EXPECT_FALSE(std::filesystem::exists(File()));
    QuibAnalytics::GameCompleted().Send();
    RunFrames(3);
    std::string text = ReadWholeFile(File()).value_or("");
    EXPECT_TRUE(text.starts_with(R"({"type":"track","event":"Game Completed")")) << text;
    EXPECT_EQ(std::ranges::count(text, '\n'), 1);
    EXPECT_NE(text.find(R"("app":{"name":"Quib","version":"0.0.0"})"), text.npos) << text;

    using Key = TrackerAPI::MetaDataKeyNames;
    TrackerAPI::Instance()->SetGlobalMetaData(Key::Region, "moon");
    // The region keeps its first value, while the player level below takes the last one: the text
    // has "moon" and 2.
    TrackerAPI::Instance()->SetGlobalMetaData(Key::Region, "sun");
    TrackerAPI::Instance()->SetGlobalMetaData(Key::PlayerLevel, 1);
    TrackerAPI::Instance()->SetGlobalMetaData(Key::PlayerLevel, 2);
    TrackerAPI::Instance()->globalContextData["device"]["model"] = "lamp";
    TrackerAPI::Instance()->actionKeys[TrackerAPI::Actions::GameOnboarding] = "Hello";
    // The given timestamp must not get into the line, and "\xff", which isn't valid UTF-8, must
    // not keep the line from being written.
    TrackerAPI::Instance()->Screen(TrackerAPI::Actions::GameOnboarding,
                                   {{"timestamp", "never"}, {"bad", "\xff"}});
    // No frame runs after the event, so quitting itself has to write what is still waiting.
    world.Part<Application>().OnQuitting();
    // The file only grows, so cutting off the length of the first reading leaves what was added
    // since. The old length is taken before text gets its new value.
    text = ReadWholeFile(File()).value_or("").substr(text.size());
    EXPECT_TRUE(text.starts_with(R"({"type":"screen","name":"Hello")")) << text;
    EXPECT_NE(text.find(R"("region":"moon","playerLevel":2)"), text.npos) << text;
    EXPECT_NE(text.find(R"("device":{"model":"lamp"})"), text.npos) << text;
    EXPECT_EQ(text.find("never"), text.npos);
}

TEST_F(AnalyticsTest, TheTrackerWritesUsersAndGroups) {
    UseTracker(true);
    TrackerAPI& tracker = *TrackerAPI::Instance();
    // Both are started before the group, but they wait, so the group's line comes first. Among
    // themselves they keep their order.
    tracker.Start(tracker.IdentifyDelayed("Tessik", {{"likes", "tea"}}));
    tracker.Start(tracker.TrackDelayed(TrackerAPI::Actions::HeartBeat, {}));
    tracker.Group("the house", {{"rooms", "9"}});
    RunFrames(2);
    world.Part<Application>().OnQuitting();
    std::istringstream lines(ReadWholeFile(File()).value_or(""));
    for (const char* start :
         {R"({"type":"group","groupId":"the house",)", R"({"type":"identify","userId":"Tessik",)",
          R"({"type":"track","event":"Heart Beat",)"}) {
        std::string line;
        std::getline(lines, line);
        EXPECT_TRUE(line.starts_with(start)) << line;
    }
}

TEST_F(AnalyticsTest, NothingIsWrittenUnlessItIsSwitchedOn) {
    UseTracker(false);
    QuibAnalytics::GameCompleted().Send();
    // Eleven seconds instead of a few frames, so that a write put off for a while would show as
    // well.
    RunSeconds(11);
    EXPECT_FALSE(std::filesystem::exists(File()));
}

TEST_F(AnalyticsTest, ARehearsalWritesNoEvents) {
    // The file is written and flushed explicitly, so it isn't missing just because the events were
    // still waiting.
    Rehearsal rehearsal([&](const std::string&) {
        EventFile file(File(), 1, 0);
        file.Add("a victory");
        file.Flush();
        return std::string("over");
    });
    rehearsal.Ask("");
    // Shows that the function ran to its end; otherwise a missing file would prove nothing.
    EXPECT_EQ(rehearsal.Answer(), "over");
    EXPECT_FALSE(std::filesystem::exists(File()));
}

}  // namespace
}  // namespace quib
