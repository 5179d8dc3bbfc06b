/*
 * Plays timelines loaded from a scene and checks what their tracks have done at certain times.
 * Load writes the scene and a dance clip, runs a frame so that the scene is there, and subscribes
 * a counter to OnStopped. The tests then advance the world's time, in small frames or a single
 * long one, and look at the objects, the sound output and the number of stops.
 */
#include "engine/animation/Timeline.h"

#include "engine/FileTest.h"
#include "engine/animation/Animator.h"
#include "engine/animation/TimelineTracks.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioOutput.h"

namespace engine {
namespace {

class TimelineTest : public FileTest {
protected:
    /// A scene with a timeline on "Splash", which has a logo and a dancer below it.
    Timeline& Load(const std::string& entries) {
        // Over frames 0 to 11 x goes evenly from 0 to 11, so the position tells the frame.
        Write("dance.json", R"({"class": "SpriteClip", "frames": 12,
            "curves": [{"field": "position", "vectors": [[0, 0], [11, 0]], "ease": "Linear"}]})");
        Write("splash.json", R"({"name": "Splash", "children": [{"name": "Logo"},
            {"name": "Dancer", "components": [{"class": "Animator"}]}],
            "components": [{"class": "Timeline", )" +
                                 entries + "}]}");
        world.scenes.Load("splash.json");
        RunFrames(1);
        splash = world.scenes.Find("splash.json")->Roots()[0].Get();
        auto& timeline = *splash->Get<Timeline>();
        // The timeline may already play by now, but the counter sees any stop after the first
        // frame.
        timeline.OnStopped.Subscribe(&stops, &Stops::Count);
        return timeline;
    }
    Object& Child(const char* name) { return *splash->Find(name); }

    struct Stops : Tracked {
        void Count() { ++count; }
        int count = 0;
    } stops;
    Ref<Object> splash;
};

TEST_F(TimelineTest, ShowsMovesAndPlaysThingsAtTheirTimes) {
    Timeline& timeline = Load(R"("tracks": [
        {"class": "ActiveTrack", "object": "Splash/Logo", "from": 0.5, "to": 2},
        {"class": "CurveTrack", "curve": {"field": "Logo/scale", "numbers": [1, 3], "ease": "Linear"}, "from": 1, "to": 2},
        {"class": "ClipTrack", "animator": "Splash/Dancer", "clip": "dance.json", "from": 1.5}])");
    EXPECT_TRUE(timeline.IsPlaying());
    // The clip track has no end of its own: it starts at 1.5 and its 12 frames last one second.
    EXPECT_EQ(timeline.Length(), 2.5);
    EXPECT_FALSE(Child("Logo").IsActive());
    RunSeconds(0.5);
    EXPECT_TRUE(Child("Logo").IsActive());
    RunSeconds(1);
    // At 1.5 seconds the curve is halfway from 1 to 3, and the dance is just starting.
    EXPECT_NEAR(Child("Logo").transform.LocalScale().x, 2, 1e-4);
    EXPECT_EQ(Child("Dancer").transform.LocalPosition().x, 0);
    RunSeconds(0.5);
    EXPECT_FALSE(Child("Logo").IsActive());
    EXPECT_EQ(Child("Logo").transform.LocalScale().x, 3);
    // Half a second into the dance, at 12 frames a second, is frame 6.
    EXPECT_NEAR(Child("Dancer").transform.LocalPosition().x, 6, 1e-4);
    // This leads to 2.48 seconds, just short of the end, which the next frame crosses.
    RunSeconds(0.48);
    EXPECT_TRUE(timeline.IsPlaying());
    RunFrames(1);
    EXPECT_FALSE(timeline.IsPlaying());
    EXPECT_EQ(stops.count, 1);
}

TEST_F(TimelineTest, PlaysSoundsAndLastsAsLongAsTheyDo) {
    // The samples are silent, as only their number matters: 8000 at 8000 a second.
    AudioClip jingle(8000, {std::vector<float>(8000)});  // one second
    auto& output = Make<AudioOutput>();
    output.SetClip(&jingle);
    SoundTrack track;
    track.from = 0.5f;
    track.output = &output;
    // It must not start by itself, as its track is only added afterwards.
    Timeline& timeline = Load(R"("playsWhenEnabled": false)");
    timeline.tracks.push_back(track);
    timeline.Play();
    RunSeconds(0.4);
    EXPECT_FALSE(output.IsPlaying());
    // Now at 1.3 seconds. The sound runs from 0.5 to 1.5, so it still plays here and has ended at
    // 1.6.
    RunSeconds(0.9);
    EXPECT_TRUE(output.IsPlaying());
    RunSeconds(0.3);
    EXPECT_FALSE(output.IsPlaying());
    EXPECT_EQ(stops.count, 1);

    track.to = 0.7f;
    timeline.tracks[0] = track;
    timeline.Play();
    RunSeconds(0.6);
    EXPECT_TRUE(output.IsPlaying());
    // Stopping at 0.6, before the track's end at 0.7, has to silence the output at once.
    timeline.Stop();
    EXPECT_FALSE(output.IsPlaying());
}

TEST_F(TimelineTest, ALongFrameLeavesNothingOut) {
    Load(R"("tracks": [
        {"class": "ActiveTrack", "object": "Splash/Logo", "from": 0.05, "to": 0.1},
        {"class": "CurveTrack", "curve": {"field": "Logo/scale", "numbers": [1, 3]}, "from": 0.05, "to": 0.1},
        {"class": "ActiveTrack", "object": "Splash/Dancer", "from": 0.15}])");
    // Tracks that begin and end within this one frame still have to leave their final state: the
    // logo hidden again and its scale at the last value. The dancer's track has no end, so the
    // dancer stays active after the timeline has stopped.
    world.RunFrame(0.25);
    EXPECT_FALSE(Child("Logo").IsActive());
    EXPECT_EQ(Child("Logo").transform.LocalScale().x, 3);
    EXPECT_TRUE(Child("Dancer").IsActive());
    EXPECT_EQ(stops.count, 1);
}

TEST_F(TimelineTest, StopsOncePlaysAnewAndFollowsItsClock) {
    Timeline& timeline =
        Load(R"("seconds": 1, "playsWhenEnabled": false, "ignoresTimeScale": true, "tracks": [
        {"class": "ActiveTrack", "object": "Splash/Logo", "to": 0.8}])");
    EXPECT_FALSE(timeline.IsPlaying());
    timeline.Play();
    // With the world's time standing still, only a timeline that ignores the scale can advance.
    world.time.SetScale(0);
    RunSeconds(0.5);
    EXPECT_NEAR(timeline.Time(), 0.5, 1e-9);
    timeline.Stop();
    // Stopping again does nothing, so listeners hear of it once.
    timeline.Stop();
    EXPECT_EQ(stops.count, 1);
    EXPECT_FALSE(Child("Logo").IsActive());
    timeline.Play();
    // The track starts at 0, so playing shows the logo at once, without waiting for a frame.
    EXPECT_TRUE(Child("Logo").IsActive());
    // Longer than the given length of one second, so it stops by itself and counts a second time.
    RunSeconds(1.2);
    EXPECT_EQ(stops.count, 2);

    timeline.Play();
    splash->SetActive(false);
    EXPECT_FALSE(timeline.IsPlaying());
    EXPECT_EQ(stops.count, 2) << "a listener must not load the next scene while this one ends";
}

TEST_F(TimelineTest, MistakesAreToldAndTheRestPlays) {
    // The last track is sound, and its single number sets the scale to 3 from the start. It comes
    // after the broken ones to show that they don't keep it from playing.
    Load(R"("tracks": [{"class": "SmellTrack"}, null, {"class": "ClipTrack", "clip": "none.json"},
        {"class": "CurveTrack", "curve": {"field": "Logo/size", "numbers": [1]}},
        {"class": "ActiveTrack", "from": -5, "to": -9},
        {"class": "CurveTrack", "curve": {"field": "Logo/scale", "numbers": [3]}}])");
    std::string errors = TakeErrors();
    EXPECT_NE(errors.find("SmellTrack"), errors.npos) << errors;
    EXPECT_NE(errors.find("Timeline: Logo/size of Splash: an object has no \"size\""), errors.npos) << errors;
    EXPECT_EQ(Child("Logo").transform.LocalScale().x, 3);
    EXPECT_EQ(TakeErrors(), "");
}

}  // namespace
}  // namespace engine
