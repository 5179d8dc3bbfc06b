/*
 * Plays comics in the real scene and checks how taps lead through their frames. The fixture loads
 * the comic scene, removes the comic it starts with, and offers a tap and a list of the visible
 * pieces. PlayComic returns a handle that tells whether a reading still runs, has finished or was
 * broken off. Some tests use the comics in the content folder, others build one from JSON or
 * objects to reach frames with special behaviour, down to the counter behind a breaking frame.
 */
#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/data/FileReader.h"
#include "engine/data/Record.h"
#include "engine/drawing/Sprite.h"
#include "engine/input/Devices.h"
#include "engine/locales/Locales.h"
#include "engine/objects/Copy.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/UiText.h"
#include "game/catalog/ObjectDialogueReference.h"
#include "game/catalog/ScriptProject.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"
#include "presentation/effects/AnimationEvents.h"
#include "story/comics/ComicFrame.h"
#include "story/comics/ComicManager.h"
#include "story/comics/ComicProcessor.h"
#include "story/comics/DialogInComic.h"
#include "story/dialogue/DialogueSystem.h"
#include "story/script/ScriptReader.h"
#include "ui/menus/MenuManager.h"

namespace quib {
namespace {

class ComicTest : public EngineTest {
protected:
    // Loads the content and clears the stage, so that a test's own comic is the current one. The
    // frames must run first, since CurrentComic is used without a check.
    ComicTest() {
        world.assets.SetFolder("content");
        world.scenes.Load("scenes/comic.json");
        RunFrames(3);
        Comics().CurrentComic()->Owner().Destroy();  // the scene's initial comic
        RunSeconds(1);
    }
    ComicManager& Comics() { return *world.scenes.FindFirst<ComicManager>(); }
    RoutineHandle Play(const std::string& name) {
        return PlayComic(Assets::Get<Object>("comics/" + name + ".json"));
    }
    // Finger down and up get a frame apiece; within a single frame the press might go unnoticed.
    void Tap() {
        world.Part<Devices>().FingerDown(0, {500, 300});
        RunFrames(1);
        world.Part<Devices>().FingerUp(0, {500, 300});
        RunFrames(1);
    }
    /// The visible pieces of the current frame.
    std::string Pieces() {
        // Activity is tested through the whole tree, so the pieces of hidden frames drop out. The
        // names come in the order of the children.
        std::string pieces;
        for (const Object* frame : Comics().CurrentComic()->Owner().Children())
            for (const Object* piece : frame->Children())
                if (piece->IsActiveInTree()) pieces += piece->Name() + " ";
        return pieces;
    }
};

TEST_F(ComicTest, EachTapBringsTheNextPiece) {
    const RoutineHandle reading = Play("slime");
    EXPECT_TRUE(MenuManager::Instance()->CaptureInput());
    RunSeconds(2);
    EXPECT_EQ(Pieces(), "Picture ");
    // The frame shows its picture by itself, and this tap brings the bubble.
    Tap();
    RunFrames(5);
    EXPECT_EQ(Pieces(), "Picture Slime-1 ");
    const auto* bubble = Comics().CurrentComic()->Owner().GetInChildren<DialogInComic>();
    EXPECT_TRUE(bubble->IsTyping());
    Tap();
    EXPECT_FALSE(bubble->IsTyping()) << "the first tap shows the whole line";
    EXPECT_EQ(Pieces(), "Picture Slime-1 ");
    // The event is called on the bubble's parent and still has to reach the bubble below it.
    bubble->Owner().Parent()->Add<AnimationEvents>().DialogInComicReady();
    EXPECT_TRUE(bubble->IsTyping()) << "a clip can have it written again";
    // The first of these taps completes the line that is being written again, the second leaves
    // the frame.
    Tap();
    Tap();
    EXPECT_EQ(Pieces(), "Picture ");
    Tap();
    Tap();
    EXPECT_EQ(Pieces(), "Picture sound-2 sound-2b ");
    // Both pieces have just appeared, so this tap is swallowed and the frame stays.
    Tap();
    EXPECT_EQ(Pieces(), "Picture sound-2 sound-2b ") << "too early to leave the frame";
    EXPECT_TRUE(reading.IsRunning());
}

TEST_F(ComicTest, WithAGamepadASignShowsThatItWaits) {
    Play("vorn");
    const Object& sign = *Comics().CurrentComic()->Owner().Find("Continue");
    // Longer than the sign takes with a gamepad, so its absence is due to the kind of input and
    // not to the time.
    RunSeconds(6);
    EXPECT_FALSE(sign.IsActive()) << "fingers tap anyway";
    world.Part<Devices>().Press(GamepadControl::South);
    RunFrames(1);
    world.Part<Devices>().Release(GamepadControl::South);
    // The sign is due between 4.8 and 5.2 seconds after the button was used.
    RunSeconds(4.8);
    EXPECT_FALSE(sign.IsActive());
    RunSeconds(0.4);
    EXPECT_TRUE(sign.IsActiveInTree());
    // A touch hides the sign at once.
    Tap();
    EXPECT_FALSE(sign.IsActive());
}

TEST_F(ComicTest, EachCanBeReadToItsEndInEachLanguage) {
    for (Locale* locale : {world.Part<Locales>().Find("en"), world.Part<Locales>().Find("ja")}) {
        world.Part<Locales>().Select(*Ref(locale));
        int count = 0;
        for (const auto& entry : std::filesystem::directory_iterator("content/comics")) {
            // The folder of bubbles holds no comic of its own, and loose files are passed over
            // too.
            if (!entry.is_directory() || entry.path().filename() == "bubbles") continue;
            const RoutineHandle reading = Play(entry.path().filename());
            ASSERT_TRUE(reading.IsRunning()) << entry.path();
            // The limit makes a comic that gets stuck fail here instead of running on for ever.
            // With 0.3 seconds after each tap it leaves more than 18 seconds for reading.
            for (int taps = 0; taps < 60 && reading.IsRunning(); ++taps) {
                Tap();
                RunSeconds(0.3);
            }
            EXPECT_TRUE(reading.HasFinished()) << entry.path();
            ++count;
        }
        // Guards against a loop that found nothing to read. The number has to change when a comic
        // folder is added or removed.
        EXPECT_EQ(count, 12);
    }
    // Gives the last comic time to close, after which the menus must let input through again.
    RunSeconds(2);
    EXPECT_FALSE(MenuManager::Instance()->CaptureInput()) << "nothing was loaded after it";
}

TEST_F(ComicTest, ABubbleCanComeLaterThanItsPicture) {
    PlayComic(
        world.assets.GetCopy(Json::parse(R"({"template": "comics/comic.json", "name": "Late", "children": [
        {"name": "frame", "children": [{"name": "Picture", "children": [{"name": "Bubble", "children": [{"name": "Text",
            "components": [{"class": "UiText", "text": "Boo!"}, {"class": "DialogInComic", "delayBeforeTextDisplay": 1,
                                                                 "linkedToTextGO": ["Late/frame/Picture/Bubble"]}]}]}]}]}]})"),
                             "test"));
    // The bubble is hidden until the delay of 1 second has passed, between the checks at 0.9 and
    // 1.5. The component that waits sits below the bubble, so its delay has to elapse while its
    // own object is inactive in the tree.
    const Object& bubble = *Comics().CurrentComic()->Owner().Find("frame/Picture/Bubble");
    RunSeconds(0.9);
    EXPECT_FALSE(bubble.IsActive());
    RunSeconds(0.6);
    EXPECT_TRUE(bubble.IsActive());
    EXPECT_NE(bubble.Find("Text")->Get<UiText>()->VisibleCharacters(), 0);
}

TEST_F(ComicTest, AwaitingAComicTellsWhetherItWasFinished) {
    Object& empty = Object::Create("Empty");
    empty.Add<ComicProcessor>();
    // A comic without frames is over within the call, and it must not leave the input captured.
    EXPECT_TRUE(PlayComic(&empty).HasFinished());
    RunSeconds(0.5);
    EXPECT_FALSE(MenuManager::Instance()->CaptureInput());

    const RoutineHandle reading = Play("vorn");
    // Closing the menus from outside breaks the reading off. The handle is then neither running
    // nor finished, so code that checks HasFinished can tell this from a comic that was read to
    // its end.
    MenuManager::Instance()->CloseAll(0, MenuId::None, true);  // as the loading screen does
    RunFrames(2);
    EXPECT_FALSE(reading.IsRunning());
    EXPECT_FALSE(reading.HasFinished()) << "what was to come after it doesn't";
}

TEST_F(ComicTest, ItsMusicFadesWithItsLastPicture) {
    const auto& music = *Assets::Get<SoundDef>("music/way-slime.json");
    const RoutineHandle reading =
        PlayComic(Assets::Get<Object>("comics/slime.json"), ComicPlayer::After::Closes);
    RunSeconds(1);
    // One playing instance shows that the comic started its music; after the end the count must
    // fall back to 0.
    EXPECT_EQ(music.playingCount, 1);
    while (reading.IsRunning()) {
        Tap();
        RunSeconds(0.5);
    }
    // Leaves the music time to fade after the reading is over.
    RunSeconds(1);
    EXPECT_EQ(music.playingCount, 0);
}

/// A frame before a fight, one with dialogue, and one that the player breaks.
TEST_F(ComicTest, SomeFramesHaveAMannerOfTheirOwn) {
    std::vector<std::string> mistakes;
    // A script with the single node A, which the frames below refer to by its title.
    ScriptProject script(
        ReadScript("Test.txt", "title: A\n---\n<<position Quib left>>\nQuib: One.\n===\n", mistakes));
    auto& noise = *Assets::Get<SoundDef>("music/way-gear.json");
    const auto isHeard = [&] { return Sound::IsPlaying(*Comics().CurrentComic(), &noise); };
    // Under an inactive parent the copy doesn't start while its frames are still being added.
    Object& shelf = Object::Create("Shelf");
    shelf.SetActive(false);
    Object& comic = Copy(*Assets::Get<Object>("comics/comic.json"), [&](Object& copy) {
        copy.SetParent(&shelf);
        // The first entry describes the unbroken state and needs no taps; the second takes two.
        FromJson(*copy.Get<ComicProcessor>(), R"({"breakSteps": [{}, {"stepsToBreak": 2}]})", "test");
    });
    for (const auto& [tag, piece] : {std::pair(ComicProcessor::TAG_COMIC_BATTLE_FRAME, "fight"),
                                     {ComicProcessor::TAG_COMIC_DIALOG_FRAME, "talk"},
                                     {ComicProcessor::TAG_COMIC_BREAK_FRAME, "ice"}}) {
        Object& frame = Object::Create("frame", &comic);
        frame.SetTag(std::string(tag));
        Object::Create(piece, &frame);
        // The frames all get the same dialogue, but it holds up just the one with the dialogue
        // tag.
        frame.Add<ObjectDialogueReference>().dialogueReference = {&script, "A"};
        // The fight starts the noise and the other two frames stop it, so it must be heard during
        // the fight and be gone by the end.
        auto& manner = frame.Add<ComicFrame>();
        (piece == std::string("fight") ? manner.playSounds : manner.stopSounds) = {&noise};
    }
    const RoutineHandle reading = PlayComic(&comic);
    ASSERT_TRUE(reading.IsRunning());
    // This tap comes right after the start and is ignored. The one after 1.6 seconds moves on.
    Tap();
    EXPECT_EQ(Pieces(), "fight ") << "the player has to see it";
    EXPECT_TRUE(isHeard());
    RunSeconds(1.6);
    Tap();
    EXPECT_EQ(Pieces(), "talk ");
    RunSeconds(0.1);
    Tap();
    EXPECT_EQ(Pieces(), "talk ") << "he hasn't finished";
    // The dialogue's end moves the comic on without a tap, while the tap before it had no effect.
    DialogueSystem::Instance()->StopDialog();
    RunFrames(2);
    EXPECT_EQ(Pieces(), "ice ");
    // The frame needs two taps to break. If these two early ones counted, the comic would be over
    // before the last two below.
    Tap();
    Tap();
    RunSeconds(3);
    EXPECT_FALSE(isHeard()) << "that was the fight's";
    Tap();
    EXPECT_TRUE(reading.IsRunning()) << "it only gives way";
    Tap();
    RunFrames(2);
    EXPECT_TRUE(reading.HasFinished());
}

TEST_F(ComicTest, AFrameBreaksAfterSoManyTaps) {
    // The first step stands for the whole frame. The others take 2 and 1 taps, so the third tap
    // ends it.
    std::vector<BreakStep> steps(3);
    steps[1].stepsToBreak = 2;
    steps[2].stepsToBreak = 1;
    steps[1].secondImageFadingLength = 2;
    Object& frame = Object::Create("frame");
    Object::Create("whole", &frame);
    const CanvasGroup& cracks = Object::Create("cracks", &frame).Add<CanvasGroup>();
    ComicBreak breaking;
    // Before Begin nothing is in progress, which counts as over.
    EXPECT_TRUE(breaking.IsOver());
    EXPECT_FLOAT_EQ(breaking.Begin(Comics(), steps, frame), 0.4f);
    EXPECT_EQ(cracks.Alpha(), 0);
    // The result is 0 when a tap merely weakens the frame, and 0.4 when it brings on the next
    // step.
    EXPECT_FLOAT_EQ(breaking.Tap(Comics(), steps, frame), 0) << "it only gives way";
    EXPECT_FLOAT_EQ(breaking.Tap(Comics(), steps, frame), 0.4f);
    EXPECT_FALSE(breaking.IsOver());
    RunSeconds(1);
    // One second into a fade set to last 2, the opacity just has to lie between 0.2 and 0.8, so
    // the exact course of the flash is left open.
    EXPECT_NEAR(cracks.Alpha(), 0.5f, 0.3f) << "they flash, and fade";
    breaking.Tap(Comics(), steps, frame);
    EXPECT_TRUE(breaking.IsOver());
}

}  // namespace
}  // namespace quib
