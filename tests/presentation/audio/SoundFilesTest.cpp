/*
 * Loads each JSON file of the game's sound and music folders and checks that it has clips, a
 * fitting loudness and a length in whole bars. ForEach() hands path and loaded object to a lambda,
 * which picks its type by dynamic_cast, since a folder may hold more than one type. Loudness is
 * measured on the mixer's rendered output, bar lengths on the clips' sample counts.
 */
#include <algorithm>
#include <cmath>
#include <filesystem>

#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/sound/AudioOutput.h"
#include "engine/sound/Loudness.h"
#include "engine/sound/Mixer.h"
#include "presentation/audio/MusicItem.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"

namespace quib {
namespace {

/// The game's own sounds and music.
class SoundFilesTest : public EngineTest {
protected:
    // The path is relative, so the tests have to run in the directory that contains "content".
    SoundFilesTest() { world.assets.SetFolder("content"); }

    template <class What>
    void ForEach(const std::string& folder, What what) {
        for (const auto& entry : std::filesystem::directory_iterator("content/" + folder))
            if (entry.path().extension() == ".json")
                what(folder + "/" + entry.path().filename().string(),
                     world.assets.Get(folder + "/" + entry.path().filename().string()));
    }
};

TEST_F(SoundFilesTest, EachCanBeHeard) {
    const auto expectHeard = [](const std::string& path, Tracked* thing) {
        if (auto* music = dynamic_cast<MusicItem*>(thing)) {
            EXPECT_TRUE(music->mainItem.clip && music->breakItem.clip) << path;
            return;
        }
        auto* sound = dynamic_cast<SoundDef*>(thing);
        // ASSERT leaves just this lambda, so the remaining files are still checked.
        ASSERT_TRUE(sound) << path;
        EXPECT_TRUE(sound->mixerGroup) << path;
        EXPECT_FALSE(sound->items.empty()) << path;
        for (const SoundItem& item : sound->items)
            EXPECT_TRUE(item.clip && item.clip->SampleCount() > 0) << path;
    };
    ForEach("sounds", expectHeard);
    ForEach("music", expectHeard);
}

/// A step is quieter than a bite, and a bite quieter than an explosion. Each is played alone through the
/// game's own mixer.
TEST_F(SoundFilesTest, LoudnessFollowsWeight) {
    struct Weight {
        const char* name;
        float softest, loudest;
        std::vector<std::string> parts;  // parts of matching file names
    };
    // The first row with a matching part wins, so the order matters: "stomper-attack" also
    // contains "-attack" but counts as an explosion. Parts are searched in the whole path, so
    // "/mine." fits just mine.json, while "/hit" fits each name that begins with hit. The empty
    // part in the last row matches everything, so the search below always finds a row.
    const std::vector<Weight> weights = {
        {"explosion", -20.5f, -17, {"/mine.", "/cube.", "flash", "boss-beaten", "stomper-attack"}},
        {"blow", -23.5f, -19, {"/hit", "/strike", "claw", "mallet", "-attack"}},
        {"all the time", -33, -28, {"step-", "blip-", "/tick.", "/select", "mark"}},
        {"by the way", -30, -24, {"-idle", "choose-", "claim", "gear-move"}},
        {"anything else", -33, -20.5f, {""}},
    };
    auto& mixer = world.Part<Mixer>();
    Component& target = Object::Create("somebody").Add<AudioOutput>();
    ForEach("sounds", [&](const std::string& path, Tracked* thing) {
        auto* sound = dynamic_cast<SoundDef*>(thing);
        if (!sound) return;
        const Weight& weight = *std::ranges::find_if(weights, [&](const Weight& one) {
            return std::ranges::any_of(one.parts,
                                       [&](const std::string& part) { return path.find(part) != path.npos; });
        });
        Sound::Play(target, sound);
        std::vector<float> heard(2 * 17640);  // so that short sounds fill a measuring window, too
        // A frame is 882 samples, 1/50 s at 44100. At least five frames are recorded even if the
        // sound ends sooner, and at most 100, because a continuous sound would never end by
        // itself.
        for (int i = 0; i < 100 && (i < 5 || Sound::IsPlaying(target, sound)); ++i) {
            RunFrames(1);
            const std::vector<float> more = mixer.Render(882);
            heard.insert(heard.end(), more.begin(), more.end());
        }
        Sound::Stop(target, sound);
        // The loudest window counts, so the silence in front does not lower the result.
        const float level = Loudest(Loudness(heard));
        EXPECT_GE(level, weight.softest) << path << ": " << weight.name;
        EXPECT_LE(level, weight.loudest) << path << ": " << weight.name;
        // Two more frames are rendered and thrown away, so that the stop takes effect before the
        // next sound is measured.
        RunFrames(2);
        mixer.Render(2 * 882);
    });
}

/// Otherwise there would be a gap or a stumble at the loop point, or when the music changes.
TEST_F(SoundFilesTest, LoopsTakeWholeBars) {
    const auto expectBars = [](const AudioClip& clip, double beatsPerMinute, int beatsPerBar) {
        // Samples per beat times beats per bar. At 126 beats per minute a beat has 21000 samples
        // and a bar of four 84000. One sample too many is 0.000012 bars, already more than the
        // tolerance.
        const double bars = clip.SampleCount() / (44100 * 60 / beatsPerMinute * beatsPerBar);
        EXPECT_NEAR(bars, std::round(bars), 1e-6) << clip.Name() << " at " << beatsPerMinute;
    };
    int battlePieces = 0;
    ForEach("music", [&](const std::string& path, Tracked* thing) {
        const auto* music = dynamic_cast<MusicItem*>(thing);
        if (!music) return;
        ++battlePieces;
        const double tempo = path.find("boss") == path.npos ? 126 : 140;
        // The metre in the file name concerns the main loop; the break is in four for all pieces.
        expectBars(*music->mainItem.clip, tempo, path.find("quandril") == path.npos ? 4 : 3);
        expectBars(*music->breakItem.clip, tempo, 4);
    });
    // Objects of other types are skipped silently, so without this count the test would also pass
    // if no music were found.
    EXPECT_GT(battlePieces, 10);
    expectBars(*Assets::Get<AudioClip>("music/title.ogg"), 112, 4);
    expectBars(*Assets::Get<AudioClip>("music/house-day.ogg"), 108, 4);
    expectBars(*Assets::Get<AudioClip>("music/house-night.ogg"), 94.5, 3);
    expectBars(*Assets::Get<AudioClip>("music/credits.ogg"), 126, 4);
}

}  // namespace
}  // namespace quib
