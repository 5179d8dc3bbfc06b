/*
 * Tests the decor that changes by itself, flip books and slide shows, and the sounds of steps. The
 * pictures are told apart by their names, which are collected into a string over simulated time
 * and compared as a whole. The sounds work alike: each step adds the words for what is playing.
 */
#include "adventure/AdventureTest.h"
#include "adventure/walking/AdventureAnimationEvents.h"
#include "engine/animation/ClipCall.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Mixer.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"

namespace quib {
namespace {

class DecorTest : public AdventureTest {
protected:
    // The pictures are empty, as just their names matter: "a.svg" becomes a sprite named "a".
    DecorTest() {
        for (const char* name : {"a", "b", "c"})
            Write(name + std::string(".svg"),
                  R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"/>)");
    }
};

TEST_F(DecorTest, PicturesFollowEachOther) {
    Write("decor.json", R"([
        {"name": "Book", "components": [{"class": "SpriteRenderer", "material": {"class": "Material"}},
            {"class": "Animation_seq", "fps": 10, "frames": ["a.svg", "b.svg", "c.svg"]}]},
        {"name": "Television", "components": [{"class": "SpriteRenderer"},
            {"class": "SpriteSlideShow", "defaultDuration": 0.5, "slides": [{"sprite": "a.svg"}, {"sprite": "b.svg", "duration": 1}]}]}])");
    world.scenes.Load("decor.json");
    RunFrames(1);
    const auto& book = *Find("Book").Get<SpriteRenderer>();
    const auto& television = *Find("Television").Get<SpriteRenderer>();
    std::string pages, slides;
    for (int i = 0; i < 8; ++i) {
        // Looks first and then waits for a tenth of a second, which is one page at 10 pages a
        // second.
        pages += (*book.material->FindPicture("_MainTex"))->Name();
        RunSeconds(0.1);
    }
    EXPECT_EQ(pages, "abcabcab");
    // The show has run for about 0.8 seconds, so "b" is up, which lasts from 0.5 to 1.5. After the
    // switch it continues there, giving "bbabba"; starting over with the first slide would give
    // "abbabb".
    for (bool isOn : {false, true})
        television.Owner().SetActive(isOn);
    for (int i = 0; i < 6; ++i) {
        slides += television.sprite->Name();
        RunSeconds(0.5);
    }
    EXPECT_EQ(slides, "bbabba") << "it goes on where it was";
}

TEST_F(DecorTest, AFlipBookKeepsItsOwnPace) {
    Write("decor.json",
          R"({"name": "Book", "components": [{"class": "SpriteRenderer", "material": {"class": "Material"}},
        {"class": "Animation_seq", "fps": 24, "frames": ["a.svg", "b.svg"]}]})");
    world.scenes.Load("decor.json");
    std::string page;
    int turned = 0;
    // A frame lasts 0.02 seconds and a page 1/24, a little over two frames. The rest has to be
    // carried over to the next page: if it were dropped, a page would take three frames and about
    // 167 would turn instead of 240.
    for (int frame = 0; frame < 500; ++frame) {
        RunFrames(1);
        const Ref<Sprite>* shown = Find("Book").Get<SpriteRenderer>()->material->FindPicture("_MainTex");
        // Puts the new name into page and compares it with the one before. The first picture
        // counts as a turn too, which the tolerance allows for.
        turned += std::exchange(page, (*shown)->Name()) != (*shown)->Name();
    }
    EXPECT_NEAR(turned, 240, 1) << "in 10 seconds";
}

TEST_F(DecorTest, AStepSoundsLikeItsFloorAndLetsABoardCreak) {
    AudioClip clip(Mixer::sampleRate, {std::vector<float>(100, 0.5f)});
    AudioGroup group;
    // The step has to be the shared asset itself, since the walker's template refers to it; the
    // creak belongs to this test alone.
    SoundDef creak, &step = *Assets::Get<SoundDef>("step.json");
    for (SoundDef* sound : {&creak, &step}) {
        sound->items.emplace_back().clip = &clip;
        sound->mixerGroup = &group;
    }
    std::string heard;
    const auto tread = [&] {
        Walker().TriggerStepSound();
        heard += Sound::IsPlaying(Walker(), &step) ? "step" : "";
        heard += Sound::IsPlaying(Walker(), &creak) ? "creak" : "";
        heard += " ";
        RunFrames(3);  // the sound is that short
    };
    // Silent, because the floor becomes known by walking.
    tread();
    Walker().WalkTo({1, 0});
    RunFrames(2);
    tread();
    // The creak waits for the next step for up to one second. After 0.9 it sounds once, along with
    // the step, and is then used up; the one queued next has expired after 1.1.
    Walker().QueueStepTriggeredSound(&creak, 1);
    RunSeconds(0.9);
    tread();
    tread();
    Walker().QueueStepTriggeredSound(&creak, 1);
    RunSeconds(1.1);
    tread();
    EXPECT_EQ(heard, " step stepcreak step step ") << "nothing is known of the first floor yet";

    // The call names the very sound that is set as steps here, and the step of the floor is heard
    // in its place.
    Walker().Owner().Add<AdventureAnimationEvents>().steps = &creak;
    CallOnComponents(Walker().Owner(), "TriggerSound", {0, "", &creak});
    EXPECT_TRUE(Sound::IsPlaying(Walker(), &step)) << "as called by the clips of figures that also fight";
}

}  // namespace
}  // namespace quib
