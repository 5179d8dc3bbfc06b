#include <cmath>
#include <filesystem>

#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "presentation/audio/MusicItem.h"
#include "presentation/audio/SoundDef.h"

namespace quib {
namespace {

/// The sounds and the music of the game itself.
class SoundFilesTest : public EngineTest {
protected:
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
        ASSERT_TRUE(sound) << path;
        EXPECT_TRUE(sound->mixerGroup) << path;
        EXPECT_FALSE(sound->items.empty()) << path;
        for (const SoundItem& item : sound->items)
            EXPECT_TRUE(item.clip && item.clip->SampleCount() > 0) << path;
    };
    ForEach("sounds", expectHeard);
    ForEach("music", expectHeard);
}

/// Otherwise the player hears a gap or a stumble each time it begins anew.
TEST_F(SoundFilesTest, LoopsTakeWholeBars) {
    struct {
        const char* path;
        double beatsPerMinute;
        int beatsPerBar;
    } cases[] = {{"title", 112, 4},        {"house-day", 108, 4},      {"house-night", 94.5, 3},
                 {"battle-1", 126, 4},     {"battle-2", 126, 4},       {"boss-1", 140, 4},
                 {"boss-2", 140, 4},       {"battle-1-break", 126, 4}, {"battle-2-break", 126, 4},
                 {"boss-1-break", 140, 4}, {"boss-2-break", 140, 4},   {"credits", 126, 4}};
    for (const auto& one : cases) {
        auto* clip = Assets::Get<AudioClip>("music/" + std::string(one.path) + ".ogg");
        const double samplesPerBar = 44100 * 60 / one.beatsPerMinute * one.beatsPerBar;
        EXPECT_EQ(std::fmod(double(clip->SampleCount()), samplesPerBar), 0) << one.path;
    }
}

}  // namespace
}  // namespace quib
