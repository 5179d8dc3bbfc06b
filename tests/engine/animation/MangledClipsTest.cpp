/*
 * Damages a sprite clip, a figure's moves or its drawing at random, then loads and plays what is
 * left. For each seed one of the three files is mangled, both clips are tried on a new object with
 * an Animator, a Drum and a SpriteRenderer, and the file is restored. Counters make sure that
 * enough clips still play and draw for the test to mean something.
 */
#include "engine/FileTest.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipCall.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace engine {
namespace {

// Gives the clips a field to animate and a method to call. The beats aren't described as a field;
// they only tell the test that an event has arrived.
class Drum : public Component {
public:
    void Beat(float) { ++beats; }

    float loudness = 1;
    int beats = 0;

    BOOST_DESCRIBE_CLASS(Drum, (Component), (loudness), (), ())
};
REGISTER_COMPONENT(Drum)
REGISTER_CLIP_CALL(Drum, Beat)

/// Files with some characters and numbers changed, missing or doubled. The game has to survive all of them.
class MangledClipsTest : public FileTest {
protected:
    std::string Mangle(std::string text) {
        static constexpr std::string_view pieces[] = {"-",  "1e9", "0",    "99999999999", "\"", "{",
                                                      "[]", "}",   "1e-9", "null",        ",",  "\\"};
        Random& random = world.random;
        // The end of a range is excluded, so this makes one to three changes. Each puts in at
        // least one character, so the text never gets empty and there is always a place to pick.
        for (int changes = random.Range(1, 4); changes > 0; --changes) {
            int place = random.Range(0, int(text.size()));
            int length = std::min(random.Range(0, 4), int(text.size()) - place);
            text.replace(place, length, pieces[random.Range(0, int(std::size(pieces)))]);
        }
        return text;
    }

    const std::string clip = R"({"class": "SpriteClip", "frames": 5, "hold": 2, "frameRate": 12, "loop": true,
        "sprites": ["imp.svg", "imp.svg"], "curves": [{"field": "Drum.loudness", "numbers": [1, 2, 3]},
        {"field": "position", "vectors": [[1, 2], [3, 4]], "ease": "Linear"}],
        "events": [{"frame": 1, "call": "Beat", "number": 2}]})";
    const std::string moves = R"({"hop": {"frames": 5, "hold": 2, "loop": true, "box": {"turn": [1, 2],
        "squash": 0.5, "show": "red"}, "events": [{"frame": 1, "call": "Beat", "number": 2}]}})";
    const std::string svg = R"svg(<svg viewBox="0 0 9 9"><g id="box" data-joint="2 2"><g id="box.red">
        <rect width="4" height="4"/></g></g></svg>)svg";
};

TEST_F(MangledClipsTest, AreReportedAndTheGameGoesOn) {
    const std::pair<const char*, const std::string&> files[] = {
        {"clip.json", clip}, {"imp.json", moves}, {"imp.svg", svg}};
    for (const auto& [path, text] : files)
        Write(path, text);
    int played = 0, drawn = 0;
    for (int seed = 0; seed < 240; ++seed) {  // try thousands after changes to clips
        // Seeding right before the damage makes it depend on the seed alone, so a failure can be
        // repeated.
        world.random.Seed(seed);
        const auto& [path, text] = files[seed % 3];
        Write(path, Mangle(text));
        auto& animator = Make<Animator>();
        auto& drum = animator.Owner().Add<Drum>();
        auto& renderer = animator.Owner().Add<SpriteRenderer>();
        for (const char* name : {"clip.json", "imp/hop.clip"}) {
            auto* found = Assets::Get<SpriteClip>(name);
            if (!found) continue;
            // The last argument goes from 1 to 601 in steps of 100: seed 9 gives 1 + 2 * 100 =
            // 201.
            animator.Play(*found, seed % 2, 1 + seed % 7 * 100);
            for (int frame = 0; frame < 3; ++frame) {
                world.RunFrame(0.25);
                if (renderer.sprite && renderer.sprite->Image(20)) ++drawn;
            }
            if (drum.beats > 0) ++played;
        }
        // The object goes before the assets, so that nothing plays a clip while it is destroyed.
        animator.Owner().DestroyNow();
        world.RunFrame(0);
        world.assets.DestroyAll();
        Write(path, text);
    }
    // At most 480 clips can count here, two for each seed, so more than half have to reach their
    // event.
    EXPECT_GT(played, 240);
    EXPECT_GT(drawn, 240);
    EXPECT_NE(TakeErrors(), "");
}

}  // namespace
}  // namespace engine
