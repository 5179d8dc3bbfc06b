/*
 * Opens the dialogue preview as a scene of its own and plays scripts in it, by direct calls to its
 * manager or by pressing its buttons. Whether a dialogue runs is read from the browser panel,
 * which can't be used meanwhile. QuickReader sets how long a line stays: short to get through
 * whole scripts, long to make sure that a dialogue ends only because something ended it.
 */
#include "app/WholeGameTest.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/locales/Locales.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiText.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/ScriptProject.h"
#include "story/dialogue/DialogueContinueButton.h"
#include "story/dialogue/preview/DialogPreviewManager.h"

namespace quib {
namespace {

class DialoguePreviewTest : public WholeGameTest {
protected:
    // Throws instead of using an ASSERT, which can only return from functions without a result.
    DialogPreviewManager& Open() {
        run.emplace(home, "scenes/dialog-preview.json");
        run->RunFrames(60);
        auto* preview = run->world.scenes.FindFirst<DialogPreviewManager>();
        if (!preview || GameManager::Current().CurrentState() != GameState::DialogPreview)
            throw std::runtime_error("the preview doesn't come");
        return *preview;
    }
    static void Play(DialogPreviewManager& preview, const std::string& node) {
        preview.ChangeNode(node);
        preview.PlayDialog();
    }
    static bool IsPlaying() {
        return !World::Current().scenes.FindObject("Browser")->Get<CanvasGroup>()->IsInteractable();
    }
    // Returns the frames that were needed. Exactly 20000 means that it gave up, so callers that
    // care compare with less than that.
    int Finish() {
        int frames = 0;
        for (; IsPlaying() && frames < 20000; ++frames)
            run->RunFrames(1);
        return frames;
    }
};

/// With all commands, and each line in every language.
TEST_F(DialoguePreviewTest, EveryDialogueOfTheGameCanBePlayed) {
    DialogPreviewManager& preview = Open();
    for (Locale* locale : {run->world.Part<Locales>().Find("en"), run->world.Part<Locales>().Find("ja")}) {
        run->world.Part<Locales>().Select(*Ref(locale));
        for (const auto& [identifier, project] : Catalog::Current().Settings()->dialogueProjectIDs) {
            preview.ChangeChapter(*run->world.assets.PathOf(*project));
            preview.PlayDialog();
            run->RunFrames(10);
            EXPECT_TRUE(IsPlaying());
            EXPECT_LT(Finish(), 20000) << identifier;
            run->RunFrames(10);
            EXPECT_EQ(run->TakeErrors(), "") << identifier;
        }
    }
    EndGame();
}

TEST_F(DialoguePreviewTest, AChangedScriptBeginsAnew) {
    DialogPreviewManager& preview = Open();
    // Longer than the 30 frames that follow, so the dialogue is still running when the file seems
    // to change.
    QuickReader::secondsPerLine = 2;
    preview.ChangeChapter("dialogue/Battle.txt");
    Play(preview, "lost");
    run->RunFrames(30);
    const int before = DialogueSystem::Instance()->Runner().DialogueNumber();
    const std::string file = run->world.assets.FullPath("dialogue/Battle.txt");
    const auto time = std::filesystem::last_write_time(file);
    // Only the time stamp moves, by one second; the text stays the same. That is enough for the
    // preview to take the script as changed.
    std::filesystem::last_write_time(file, time + std::chrono::seconds(1));
    run->RunFrames(30);
    // Leaves the file as it was found. No frame runs between this and the checks, so the restored
    // time can't start the dialogue yet again.
    std::filesystem::last_write_time(file, time);
    // A higher number means that another dialogue has begun, and the same node means that it began
    // where the old one did.
    EXPECT_GT(DialogueSystem::Instance()->Runner().DialogueNumber(), before);
    EXPECT_EQ(DialogueSystem::Instance()->Runner().CurrentNode(), "lost");
    EndGame();
}

TEST_F(DialoguePreviewTest, AllButtonsWork) {
    const Ref<Scene> scene = Open().Owner().HomeScene();
    // Picks the root by name first and follows the path from there. It throws only if the root is
    // missing; the path itself has to exist.
    const auto find = [&](std::string_view root, const std::string& path) -> Object& {
        for (Object* one : scene->Roots())
            if (one->Name() == root) return *one->Find(path);
        throw std::runtime_error("there is no " + path);
    };
    const auto press = [&](Object& button) {
        button.Get<QuibButton>()->Press();
        run->RunFrames(10);
    };
    // The buttons of a list are told apart by the text they show, so the name must match it
    // exactly.
    const auto pick = [&](const std::string& list, const std::string& name) -> Object& {
        for (Object* button : find("Browser", list + "/List").Children())
            if (button->GetInChildren<UiText>()->Text() == name) return *button;
        throw std::runtime_error("there is no " + name);
    };
    DialogueSystem& system = *DialogueSystem::Instance();
    press(find("Browser", "Choices/Furigana"));
    EXPECT_FALSE(system.Furigana());
    press(find("Browser", "Choices/Background"));

    // No line can run out within the few frames of this test, so when playing stops, the Stop
    // button did it.
    QuickReader::secondsPerLine = 100;
    press(pick("Scripts", "Battle.txt"));
    press(pick("Nodes", "lost"));
    EXPECT_FALSE(IsPlaying()) << "it is only chosen";
    press(find("Browser", "Choices/Play"));
    run->RunFrames(50);
    EXPECT_EQ(system.Runner().CurrentNode(), "lost");
    EXPECT_TRUE(run->world.scenes.FindObject("Backdrop"));
    press(find("Playing", "Stop"));
    run->RunFrames(50);
    EXPECT_FALSE(IsPlaying());
    EXPECT_FALSE(system.DialogInProgress());

    // Stopping has to end the whole sequence here, not just the dialogue that is playing.
    press(pick("Nodes", "Play All Dialogs"));
    press(find("Browser", "Choices/Play"));
    run->RunFrames(50);
    EXPECT_TRUE(IsPlaying());
    press(find("Playing", "Stop"));
    run->RunFrames(50);
    EXPECT_FALSE(IsPlaying()) << "nor does the next one begin";
    press(find("Browser", "Choices/Back"));
    for (int frame = 0; frame < 500 && GameManager::Current().CurrentState() == GameState::DialogPreview;
         ++frame)
        run->RunFrames(1);
    EXPECT_NE(GameManager::Current().CurrentState(), GameState::DialogPreview);
    EndGame();
}

TEST_F(DialoguePreviewTest, FiguresOfBattlesFaceThePlayer) {
    Open();
    Object& figure = Object::Create("Figure");
    Object& picture = Object::Create("Picture", &figure);
    auto& element =
        figure.Add<MovingElement>([](MovingElement& element) { element.initialDirection = {0, 1}; });
    figure.Add<AnimationModule>([&](AnimationModule& module) { module.visualRoot = &picture; });
    // A negative x scale flips the picture. The figure is built by hand and belongs to no battle,
    // so its direction comes from initialDirection until SetDirection is called.
    const auto isMirrored = [&] { return picture.transform.LocalScale().x < 0; };
    EXPECT_TRUE(isMirrored()) << "like everybody who looks down";
    element.SetDirection({1, 0});
    EXPECT_FALSE(isMirrored()) << "until he is turned";
    EndGame();
}

TEST_F(DialoguePreviewTest, HoldingAFingerShowsThatItIsAboutToSkip) {
    DialogPreviewManager& preview = Open();
    preview.ChangeChapter("dialogue/House.txt");
    Play(preview, "TobransRoom_Trash");
    run->RunFrames(10);
    // The first playing makes the lines known; without it the hold below would skip nothing.
    Finish();  // only lines that were seen before can be skipped
    run->RunFrames(10);
    QuickReader::secondsPerLine = 100;
    preview.PlayDialog();
    run->RunFrames(30);
    auto& press = *run->world.scenes.FindFirst<DialogueContinueButton>();
    const Ref<Object> sign = run->world.scenes.FindObject("Skipping")->Find("Shown");
    // The finger goes down and is never lifted. After 10 frames the sign is still hidden, after 30
    // it shows, and after 60 the dialogue has been skipped and the sign is gone.
    press.OnPointerDown({});
    run->RunFrames(10);
    EXPECT_FALSE(sign->IsActiveInTree()) << "it may still be a tap";
    run->RunFrames(20);
    EXPECT_TRUE(sign->IsActiveInTree());
    run->RunFrames(30);
    EXPECT_FALSE(sign->IsActiveInTree());
    EXPECT_FALSE(DialogueSystem::Instance()->DialogInProgress());
    EndGame();
}

}  // namespace
}  // namespace quib
