/*
 * Plays short scripts in the real dialogue windows and checks what is shown, typed, skipped,
 * answered and saved. Play reads a script, registers it as "Test" and starts a routine, whose
 * handle tells whether a caller would still be waiting. Click and Hold send input through Devices,
 * RunSeconds lets time pass, and Seen reads the active window. Presses that come too soon after a
 * line or its answers appear are ignored, so the waits between the presses are part of what is
 * tested. Look and Turn are markers that count how often scripts run them.
 */
#include "story/dialogue/DialogueSystem.h"

#include <algorithm>
#include <filesystem>
#include <regex>

#include "battle/flow/Battleground.h"
#include "core/ui/UiPlaces.h"
#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/Sprite.h"
#include "engine/input/Devices.h"
#include "engine/input/Fingers.h"
#include "engine/locales/Locales.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/ScriptProject.h"
#include "game/flow/DialogueMarkers.h"
#include "game/save/SaveKeeper.h"
#include "presentation/audio/Sound.h"
#include "story/dialogue/DialogueAvatar.h"
#include "story/dialogue/DialogueCast.h"
#include "story/dialogue/DialogueCommands.h"
#include "story/dialogue/DialogueContinueButton.h"
#include "story/dialogue/DialogueOptions.h"
#include "story/dialogue/QuibVariableStorage.h"
#include "story/script/ScriptReader.h"
#include "ui/buttons/OverTimeButton.h"
#include "ui/buttons/QuibButton.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"

namespace quib {
namespace {

/// Checks what the player sees and presses, with the game's own windows.
class DialogueSystemTest : public EngineTest {
protected:
    DialogueSystemTest() {
        world.assets.SetFolder("content");
        // With a fresh save no dialogue has been played, so the first Play of a test counts as
        // unheard.
        SaveKeeper::Current().Reset();
        Catalog::Current().Open(&settings, GameMode::Retail);
        world.scenes.Load("scenes/dialogues.json");
        RunFrames(2);
        // Away from the buttons, so that Click goes on with a dialogue instead of pressing one of
        // them.
        world.Part<Devices>().MoveMouse({600, 600});
    }

    // Valid only once the constructor has loaded the dialogue scene, which brings the instance.
    static DialogueSystem& System() { return *DialogueSystem::Instance(); }
    /// The line that can be read now, or "(typing)" while it is being typed.
    static std::string Seen() {
        // An empty result means that no window is visible, which is how tests see that a dialogue
        // has closed. The text is returned with its tags, so expected strings have to contain them
        // as well.
        const DialogueWindow* window = System().ActiveWindow();
        if (!window || !window->IsVisible()) return "";
        Object& text = *window->Owner().Find("Bubble/Text");
        return window->IsTyping() ? "(typing)" : text.Get<UiText>()->Text();
    }
    // True while the menus take the input, so that the battle behind a dialogue doesn't get it.
    static bool IsHeld() { return MenuManager::Instance()->CaptureInput(); }

    // Replaces the script of the call before and frees it, so the earlier dialogue should be over
    // or stopped by then. Because the name "Test" stays the same, a second Play of node A counts
    // as a dialogue that was played before, even if its text is different. The skip tests depend
    // on that. The routine starts at once, and a dialogue that can't go on has already ended when
    // the handle is returned.
    RoutineHandle Play(std::string_view text, DialoguePlayer::Skip skip = DialoguePlayer::Skip::Allowed,
                       std::string node = "A") {
        std::vector<std::string> mistakes;
        project = std::make_unique<ScriptProject>(ReadScript("Test.txt", text, mistakes));
        EXPECT_TRUE(mistakes.empty());
        settings.dialogueProjectIDs["Test"] = project.get();
        return System().Start(System().StartDialogueAndWait({project.get(), std::move(node)}, skip, false));
    }

    // Presses wherever the mouse is, so a test moves the mouse first if it wants to hit a button.
    void Click(double seconds = 0.04) { Hold(MouseControl::Left, seconds); }
    // The default of 0.04 seconds is a short press, while longer ones are meant to skip. The frame
    // after the release lets the game handle it before the test looks at the result.
    void Hold(Control control, double seconds = 0.04) {
        world.Part<Devices>().Press(control);
        RunSeconds(seconds);
        world.Part<Devices>().Release(control);
        RunFrames(1);
    }

    // The catalog is opened with the address of this object, and Play adds its projects here
    // afterwards.
    GameSettings settings;
    // Owns the script of the latest Play. Some tests start it again by hand through this pointer.
    std::unique_ptr<ScriptProject> project;
};

// The first line is finished within 0.2 seconds. The second has 40 characters, which leaves time
// to press while it is being typed.
constexpr std::string_view twoLines =
    "title: A\n---\n<<position Quib left>>\n<<position Zendri right>>\nQuib: One.\nZendri: Two, and that "
    "takes a while to be typed.\n===\n";

// Follows one dialogue through its presses. The first comes too early and is ignored, the next one
// goes on to the second line. There a press right away is ignored again, one after 0.4 seconds
// shows the whole line, and one 0.5 seconds later ends the dialogue. The input is given back a
// little after the routine has ended, hence the last wait.
TEST_F(DialogueSystemTest, TheFirstPressShowsTheLineAndTheNextOneGoesOn) {
    const RoutineHandle playing = Play(twoLines);
    EXPECT_TRUE(IsHeld());
    RunSeconds(0.2);
    EXPECT_EQ(Seen(), "One.");
    Click();
    EXPECT_EQ(Seen(), "One.") << "that press was meant for what was there before";
    RunSeconds(1);
    Click();
    EXPECT_EQ(Seen(), "(typing)");
    Click();
    EXPECT_EQ(Seen(), "(typing)") << "the second press was a mistake";
    RunSeconds(0.4);
    Click();
    EXPECT_EQ(Seen(), "Two, and that takes a while to be typed.");
    EXPECT_TRUE(playing.IsRunning());
    RunSeconds(0.5);
    Click();
    EXPECT_FALSE(playing.IsRunning());
    RunSeconds(0.5);
    EXPECT_FALSE(IsHeld());
    EXPECT_EQ(Seen(), "");
}

TEST_F(DialogueSystemTest, WithKeysTheLettersComeFasterWhileOneIsHeld) {
    Play(
        "title: A\n---\n<<position Quib left>>\nQuib: This line has exactly fifty letters if I count well.\n"
        "===\n");
    // Half a second is enough only because the key is held: the test below shows that the same
    // line is still being typed after 0.8 seconds without that help.
    world.Part<Devices>().Press(Key::Space);
    RunSeconds(0.5);
    EXPECT_EQ(Seen(), "This line has exactly fifty letters if I count well.");
    world.Part<Devices>().Release(Key::Space);
    // Holding the key hurries the letters but doesn't go on to the next line. That takes a new
    // press, even a second after the release.
    RunSeconds(1);
    EXPECT_TRUE(System().DialogInProgress());
    Hold(Key::Space);
    EXPECT_FALSE(System().DialogInProgress());
}

TEST_F(DialogueSystemTest, TheNextDialogueIsNotTypedFasterBecauseAKeyIsStillHeld) {
    Play(twoLines);
    // The key stays down through the stop, the pause and the start of the next dialogue. If it
    // still counted there, the line would be complete after 0.5 seconds, as in the test above, and
    // not in typing after 0.8.
    world.Part<Devices>().Press(Key::Space);
    RunSeconds(0.3);
    System().StopDialog();
    RunSeconds(1);
    Play(
        "title: A\n---\n<<position Quib left>>\nQuib: This line has exactly fifty letters if I count "
        "well.\n===\n");
    RunSeconds(0.8);
    EXPECT_EQ(Seen(), "(typing)");
}

TEST_F(DialogueSystemTest, OnlyDialoguesPlayedBeforeCanBeSkipped) {
    Play(twoLines);
    RunSeconds(1.1);
    // Holding for 1.5 seconds is more than the 1.1 that skip a known dialogue below, so only the
    // missing first hearing can be the reason that it goes on.
    Click(1.5);
    EXPECT_TRUE(System().DialogInProgress()) << "nobody has heard it yet";
    // A dialogue that was stopped counts as played too, which makes the next Play of the same node
    // skippable.
    System().StopDialog();
    const RoutineHandle playing = Play(twoLines);
    Click(1.1);
    EXPECT_FALSE(playing.IsRunning());
    const RoutineHandle again = Play(twoLines);
    Hold(Key::LeftCtrl, 1.1);
    EXPECT_FALSE(again.IsRunning());
    // The dialogue is known by now, so here it is the caller's refusal that keeps it open.
    Play(twoLines, DialoguePlayer::Skip::Refused);
    Click(1.5);
    EXPECT_TRUE(System().DialogInProgress());
}

TEST_F(DialogueSystemTest, KnownQuestionsStillNeedAnAnswer) {
    // The first round plays an unheard dialogue and the second a known one, as both use the same
    // node. Holding the key must not end the question in either.
    for (const bool isKnown : {false, true}) {
        // Left over on purpose. The dialogue has to clear it, so that after a stop without an
        // answer there is no value, rather than the true of the question before.
        System().SetAnswer(true);  // to an earlier question
        const RoutineHandle playing =
            Play("title: A\n---\n<<position Quib left>>\nQuib: Well?\n-> Yes.\n-> No.\n===\n");
        RunSeconds(1.1);
        Click();
        RunSeconds(1);
        Hold(Key::LeftCtrl, 1.5);
        EXPECT_TRUE(playing.IsRunning()) << isKnown;
        System().StopDialog();
        EXPECT_FALSE(System().DialogReturnValue().has_value());
        RunSeconds(0.5);
    }
}

/// Skipping one would count as an answer, such as to go home after a defeat.
TEST_F(DialogueSystemTest, NoQuestionOfTheGameCanBeSkipped) {
    // Otherwise the questions couldn't be skipped merely because nobody has heard them, and the
    // test would prove nothing.
    SaveKeeper::Current().Save()->MarkAllDialogsAsPlayed();
    for (const char* path : {"dialogue/Battle.txt", "dialogue/House.txt"}) {
        auto* known = Assets::Get<ScriptProject>(path);
        settings.dialogueProjectIDs[path] = known;
        for (const ScriptStep& step : known->script->steps) {
            if (step.kind != ScriptStep::Kind::Option) continue;
            // An option step points to its line, the line to its node, and the node has the name
            // that a dialogue is started with. A node with two answers is therefore checked twice.
            const std::string& node = known->script->nodes[known->script->lines[step.index].node].name;
            System().StartDialogue({known, node}, DialoguePlayer::Skip::Allowed);
            EXPECT_FALSE(System().CanSkip()) << node;
        }
    }
}

TEST_F(DialogueSystemTest, AButtonShowsWhetherADialogueCanBeSkipped) {
    Object& button = *System().Owner().Find("Menu/Edge/Safe/Skip");
    // The order matters. The first case makes the node known, and without it the second couldn't
    // show the button. The last three check that a command in the script outweighs what the caller
    // passed: noskip hides the button although skipping is allowed, and skippable shows it
    // although skipping is refused.
    const struct {
        const char* command;
        DialoguePlayer::Skip skip;
        bool isShown;
    } cases[] = {{"", DialoguePlayer::Skip::Allowed, false},  // hasn't been heard yet
                 {"", DialoguePlayer::Skip::Allowed, true},
                 {"<<noskip>>\n", DialoguePlayer::Skip::Allowed, false},
                 {"", DialoguePlayer::Skip::Refused, false},
                 {"<<skippable>>\n", DialoguePlayer::Skip::Refused, true}};
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        const RoutineHandle playing =
            Play("title: A\n---\n<<position Quib left>>\n" + std::string(one.command) + "Quib: One.\n===\n",
                 one.skip);
        RunSeconds(1);
        EXPECT_EQ(button.IsActiveInTree(), one.isShown);
        if (!one.isShown) {
            System().StopDialog();
            continue;
        }
        // The place is taken from the layout on the screen, so the test doesn't depend on where
        // the button is put.
        world.Part<Devices>().MoveMouse(GetScreenRect(UiRect::Of(button)).Center());
        Click();
        EXPECT_TRUE(playing.IsRunning()) << "it has to be held";
        EXPECT_TRUE(button.Find("Hint")->IsActive()) << "which it says";
        // On the button, 0.7 seconds of holding are enough to skip.
        Click(0.7);
        EXPECT_FALSE(playing.IsRunning());
        // Back to the place of the constructor, so that the next case doesn't start with the mouse
        // on the button.
        world.Part<Devices>().MoveMouse({600, 600});
    }
}

TEST_F(DialogueSystemTest, AHeldPressEndsWhereTheDialogueCantBeSkippedAnyMore) {
    const Object& sign = *System().Owner().Find("Menu/Skipping/Shown");
    Object& button = *System().Owner().Find("Menu/Edge/Safe/Skip");
    // Again the first case makes the dialogue known for the others. The last one holds the button
    // itself instead of pressing somewhere on the screen.
    const struct {
        bool isKnown, isOnButton;
    } cases[] = {{false, false}, {true, false}, {true, true}};
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        // The first line goes on without a press and is followed by a wait of 1.2 seconds, during
        // which a known dialogue can be skipped. Then comes the question, where it can't.
        const RoutineHandle playing = Play(
            "title: A\n---\n<<position Quib left>>\nQuib: [continue/]One.\n<<waitS 1.2>>\n"
            "Quib: [continue/]Two?\n-> Yes.\n-> No.\n===\n");
        RunSeconds(0.8);
        if (one.isOnButton) world.Part<Devices>().MoveMouse(GetScreenRect(UiRect::Of(button)).Center());
        world.Part<Devices>().Press(MouseControl::Left);
        // This check comes 0.8 + 0.38 = 1.18 seconds after the start, so the wait of 1.2 isn't
        // over and the sign still shows in a known dialogue. The next check comes at 1.48 seconds,
        // when the question is there and the hold has to be dropped, although the mouse button is
        // still down.
        RunSeconds(0.38);
        EXPECT_EQ(sign.IsActive(), one.isKnown);
        RunSeconds(0.3);
        EXPECT_FALSE(sign.IsActive()) << "now he has to answer";
        // Letting go afterwards must neither skip the dialogue nor bring the sign back.
        world.Part<Devices>().Release(MouseControl::Left);
        RunSeconds(1);
        EXPECT_FALSE(sign.IsActive());
        EXPECT_TRUE(playing.IsRunning());
        System().StopDialog();
        RunSeconds(1);
    }
}

TEST_F(DialogueSystemTest, AnOldHoldDoesNotSkipTheNextDialogue) {
    Play(twoLines);
    System().StopDialog();
    // The button isn't released in this loop. In the second round skipping is allowed and the
    // dialogue is known, but the hold began in the first round, so 1.5 more seconds of it do
    // nothing.
    for (const auto skip : {DialoguePlayer::Skip::Refused, DialoguePlayer::Skip::Allowed}) {
        System().StartDialogue({project.get(), "A"}, skip);
        world.Part<Devices>().Press(MouseControl::Left);
        RunSeconds(1.5);
        EXPECT_TRUE(System().DialogInProgress());
    }
}

TEST_F(DialogueSystemTest, ALineIsTypedAsFastAsItAsks) {
    // The line has 29 characters. At fast and normal speed they are there after a second, at slow
    // they aren't, and a number is a speed in letters per second, so 2 shows only about two of
    // them.
    for (const auto& [speed, isTyping] :
         {std::pair("fast", false), {"normal", false}, {"slow", true}, {"2", true}}) {
        SCOPED_TRACE(speed);
        Play("title: A\n---\n<<position Quib left>>\nQuib: [tspeed=" + std::string(speed) +
             "/]Thirty letters are typed here\n===\n");
        RunSeconds(1);
        EXPECT_EQ(Seen() == "(typing)", isTyping);
        System().StopDialog();
    }
}

TEST_F(DialogueSystemTest, SomeLettersOfALineAreTypedAtTheirOwnSpeed) {
    Play("title: A\n---\n<<position Quib left>>\nQuib: <b>The</b> <r=たけ>竹</r> [ts=2]is[/ts] tall.\n===\n");
    const UiText& text = *System().ActiveWindow()->Owner().Find("Bubble/Text")->Get<UiText>();
    // The six characters before the slow part are T, h, e, a space, the bamboo and another space.
    // Neither tags nor the reading above the bamboo count.
    RunSeconds(0.45);
    EXPECT_EQ(text.VisibleCharacters(), 6) << "the letters before it are there";
    // At two letters per second the i is there after 0.95 seconds and the s before 1.45. The rest
    // follows at normal speed, which makes 14 characters in the end.
    RunSeconds(0.5);
    EXPECT_EQ(text.VisibleCharacters(), 7);
    RunSeconds(0.5);
    EXPECT_EQ(text.VisibleCharacters(), 14);
}

TEST_F(DialogueSystemTest, TheReadingOfCharactersCanBeSwitchedOff) {
    // Has both spellings of the tag for readings, another tag that has to stay, and a lone bracket
    // that must not be taken for the start of a tag.
    Play(
        "title: A\n---\n<<position Quib left>>\nQuib: <r=たけ>竹</r> <b>and</b> <ruby=うめ>梅</ruby> < 3\n"
        "===\n");
    RunSeconds(1);
    // The switch changes the line that is already shown. If it were typed again, Seen would return
    // "(typing)" here.
    System().SetFurigana(false);
    EXPECT_EQ(Seen(), "竹 <b>and</b> 梅 < 3") << "at once";
    System().SetFurigana(true);
    EXPECT_EQ(Seen(), "<r=たけ>竹</r> <b>and</b> <ruby=うめ>梅</ruby> < 3");
}

TEST_F(DialogueSystemTest, TheBattleCanPressAndHurryForThePlayer) {
    using enum DialoguePlayer::PlayerAction;
    Play(
        "title: A\n---\n<<position Quib left>>\nQuib: This line has exactly fifty letters if I count well.\n"
        "Quib: Two.\n===\n");
    // Acts like a key that is held: the line is complete after 0.45 seconds, until ResetSpeedUp
    // lets go of it.
    System().Do(SpeedUp);
    RunSeconds(0.45);
    EXPECT_EQ(Seen(), "This line has exactly fifty letters if I count well.");
    System().Do(ResetSpeedUp);
    // Comes right after the line is complete and is therefore ignored. The same call 0.6 seconds
    // later goes on.
    System().Do(ContinueDialogue);
    RunSeconds(0.6);
    EXPECT_EQ(Seen(), "This line has exactly fifty letters if I count well.") << "nobody has read it yet";
    System().Do(ContinueDialogue);
    RunSeconds(0.3);
    EXPECT_EQ(Seen(), "Two.");
    // Ends the dialogue at once, although it is played for the first time and a held press
    // wouldn't skip it.
    System().Do(SkipButton);
    EXPECT_FALSE(System().DialogInProgress());
}

TEST_F(DialogueSystemTest, AScriptCanMakeNoiseAndChooseTheColoursOfItsAnswers) {
    // The colours belong to the first and the second answer in that order. One is written with a
    // hash and one without, and both have to be read.
    Play(
        "title: A\n---\n<<position Quib left>>\n<<SFX VornHoundmaw>>\n<<formatNextOptions 0 0 0 #ff0000 "
        "00ff00 "
        "true>>\nQuib: Well?\n-> Yes.\n    <<return true>>\n-> No.\n    <<return false>>\n===\n");
    RunSeconds(0.1);
    // The sound is looked up by the object that plays it, which is the one with the commands.
    EXPECT_TRUE(Sound::IsPlaying(*Ref(System().Owner().Get<DialogueCommands>()),
                                 Assets::Get<SoundDef>("sounds/boss-angry.json")));
    RunSeconds(1);
    Click();
    RunSeconds(1);
    const auto colorOf = [](const char* answer) {
        return System()
            .Owner()
            .Find(std::string("Menu/Edge/Safe/Answers/") + answer)
            ->Find("Text")
            ->Get<UiText>()
            ->GetColor();
    };
    EXPECT_EQ(colorOf("First"), Color::FromHex("#ff0000"));
    EXPECT_EQ(colorOf("Second"), Color::FromHex("#00ff00"));
}

// Plays the same question with different commands and compares the margins of the line and its two
// answers. The first number is the left margin of the first answer, the second that of the second
// answer, and the third goes to both sides of the line.
TEST_F(DialogueSystemTest, AScriptCanMoveTheTextsOfALineAndItsAnswers) {
    const auto play = [&](std::string_view command) {
        Play("title: A\n---\n<<adventure true>>\n" + std::string(command) +
             "none: [dname=Owl/]Well?\n-> Yes.\n-> No.\n===\n");
        RunSeconds(1.1);
        Click();
        RunSeconds(1);
        const auto marginsOf = [](const char* text) {
            UiRect& rect = UiRect::Of(*System().Owner().Find(text));
            // The right offset is negative when the text ends before its parent does, so its sign
            // is turned to get a margin.
            return glm::vec2(rect.OffsetMin().x, -rect.OffsetMax().x);
        };
        const std::vector margins{marginsOf("Menu/House/Bubble/Text"),
                                  marginsOf("Menu/Edge/Safe/Answers/First/Text"),
                                  marginsOf("Menu/Edge/Safe/Answers/Second/Text")};
        System().StopDialog();
        return margins;
    };
    // Measured before any command has run, as the measure for the others.
    const auto plain = play("");
    // With 0, 40 and 120 the line gets 120 on both sides, and the answers get 0 and 40 on the
    // left. Their right margins stay as they were.
    EXPECT_EQ(play("<<formatNextOptions 0 40 120 fff fff true>>\n"),
              (std::vector{glm::vec2(120), glm::vec2(0, plain[1].y), glm::vec2(40, plain[2].y)}));
    // With -1 the answers keep their margins, but the line gets 79 instead of its plain one.
    EXPECT_EQ(play("<<formatNextOptions -1 -1 -1 fff fff true>>\n"),
              (std::vector{glm::vec2(79), plain[1], plain[2]}))
        << "as the file of the dialogues says";
    // The command holds for one dialogue only, so without it the first margins are back.
    EXPECT_EQ(play(""), plain);
}

TEST_F(DialogueSystemTest, KeysChooseAnAnswer) {
    auto press = [&](Key key) {
        world.Part<Devices>().Press(key);
        RunFrames(2);
        world.Part<Devices>().Release(key);
        RunSeconds(1);
    };
    // Both pairs of keys have to work, the arrow with Enter and the letters S and E.
    for (const auto& [down, choose] : {std::pair(Key::Down, Key::Enter), {Key::S, Key::E}}) {
        const RoutineHandle playing = Play(
            "title: A\n---\n<<position Quib left>>\nQuib: Well?\n-> Yes.\n    <<return false>>\n"
            "-> No.\n    <<return true>>\n===\n");
        RunSeconds(1);
        // This press only goes on from the line to its answers, so the routine is still running
        // afterwards.
        press(choose);
        EXPECT_TRUE(playing.IsRunning());
        const Object* second = System().Owner().Find("Menu/Edge/Safe/Answers/Second");
        // At most three presses, so that a selection that doesn't move fails below instead of
        // hanging the test.
        for (int i = 0; i < 3 && world.Part<EventSystem>().Selected() != second; ++i)
            press(down);  // the first press may only highlight the current selection
        press(choose);
        EXPECT_FALSE(playing.IsRunning());
        // Only the second answer returns true, so this proves which one was chosen and not just
        // that the dialogue has ended.
        EXPECT_EQ(System().DialogReturnValue(), true);
    }
}

TEST_F(DialogueSystemTest, OnlyPossibleAnswersAreOffered) {
    // The first answer has a condition that is false. It is left out, and the remaining one moves
    // up to the first place instead of leaving a gap there.
    const RoutineHandle playing = Play(
        "title: A\n---\n<<position Quib left>>\nQuib: Well?\n-> Yes. <<if false>>\n    <<return false>>\n"
        "-> No.\n    <<return true>>\n===\n");
    RunSeconds(1.1);
    Click();
    RunFrames(2);
    Object& first = *System().Owner().Find("Menu/Edge/Safe/Answers/First");
    EXPECT_TRUE(first.IsActive());
    EXPECT_EQ(first.Find("Text")->Get<UiText>()->Text(), "No.") << "the other one can't be chosen";
    first.Get<QuibButton>()->Press();
    EXPECT_TRUE(playing.IsRunning()) << "the player has pressed once too often to continue";
    // The answers ignore presses right after they appear. After 0.4 seconds the same press is
    // accepted.
    RunSeconds(0.4);
    Ref(first.Get<QuibButton>())->Press();
    RunFrames(1);
    EXPECT_FALSE(playing.IsRunning());
    EXPECT_EQ(System().DialogReturnValue(), true);
}

TEST_F(DialogueSystemTest, TheSpeakerIsLargeAndPullsAFaceAndTheOtherOneListens) {
    Play("title: A\n---\n<<position Quib left>>\n<<position Zendri right>>\nQuib: [expr=happy/]One.\n===\n");
    using enum DialogueWindow::Position;
    // A window is found by its side together with the kind of dialogue, here Battle, so both flags
    // have to be combined.
    const auto headOf = [](DialogueWindow::Position side) {
        return System().GetDialogueWindow(side | Battle)->Owner().GetInChildren<DialogueAvatar>();
    };
    const Object& arrow = *System().GetDialogueWindow(Left | Battle)->Owner().Find("Bubble/Continue");
    RunSeconds(0.4);
    EXPECT_FALSE(arrow.IsActive()) << "a press would still be ignored";
    RunSeconds(0.7);
    EXPECT_TRUE(arrow.IsActive()) << "it waits for the player";
    // The scale shows who speaks: Zendri, who only listens, is smaller than Quib.
    EXPECT_LT(headOf(Right)->Owner().transform.LocalScale().x,
              headOf(Left)->Owner().transform.LocalScale().x);
    // The path of the picture contains the name of the expression, which is how the test sees the
    // face.
    EXPECT_NE(headOf(Left)->Owner().GetInChildren<UiImage>()->GetSprite()->Path().find("happy"),
              std::string::npos);
}

TEST_F(DialogueSystemTest, ASpeakerInACostumeHasTheHeadThatGoesWithIt) {
    // Tobran wears the costume of Zendri. The line names its speaker by dname, and the head has to
    // be Zendri's with the normal expression, because the line asks for no other.
    System().SetCostumes({{"Tobran", "Zendri"}});
    const RoutineHandle playing = Play("title: A\n---\n<<adventure true>>\nnone: [dname=Tobran/]One.\n===\n");
    RunSeconds(0.2);
    const Ref<DialogueAvatar> avatar = System().ActiveWindow()->Owner().GetInChildren<DialogueAvatar>();
    EXPECT_EQ(avatar->Owner().GetInChildren<UiImage>()->GetSprite(),
              System().Cast().HeadOf("Zendri", "normal").Get());
}

/// The tips of the loud ones would have straight ends.
TEST_F(DialogueSystemTest, NoBubbleReachesBeyondItsPicture) {
    for (const auto& file : std::filesystem::directory_iterator("content/interface")) {
        const std::string name = file.path().filename();
        if (!name.starts_with("bubble-")) continue;
        const auto picture = ReadSvg(name, *world.assets.ReadText("interface/" + name));
        // Draws 100 pixels for one unit of the picture, fine enough to see a shape that touches
        // the edge.
        const glm::ivec2 size = picture->size * 100.0f;
        const Pixels pixels = picture->Draw(size);
        // The highest of the four bytes of a pixel is its opacity, from 0 to 255. The rows follow
        // each other without a gap, so y * width + x finds the pixel.
        const auto alpha = [&](int x, int y) { return pixels.data[size_t(y) * size_t(size.x) + x] >> 24; };
        uint32_t most = 0;
        for (int x = 0; x < size.x; ++x)
            most = std::max({most, alpha(x, 0), alpha(x, size.y - 1)});
        for (int y = 0; y < size.y; ++y)
            most = std::max({most, alpha(0, y), alpha(size.x - 1, y)});
        // A little smoothing may reach the outermost rows and columns, but below 30 of 255 no
        // visible part of the bubble is cut off.
        EXPECT_LT(most, 30u) << name;
    }
}

TEST_F(DialogueSystemTest, ASpeakerWhoChangesSidesLeavesHisOldWindow) {
    // The position command comes between the two lines, so Quib speaks first on the left and then
    // on the right. His old window has to be hidden by the time the new one shows the second line.
    Play(
        "title: A\n---\n<<position Quib left>>\n<<position Zendri right>>\nQuib: One.\n"
        "<<position Quib right>>\nQuib: Two.\n===\n");
    auto isSeen = [](DialogueWindow::Position side) {
        return System().GetDialogueWindow(side | DialogueWindow::Position::Battle)->IsVisible();
    };
    RunSeconds(1.1);
    EXPECT_TRUE(isSeen(DialogueWindow::Position::Left));
    EXPECT_FALSE(isSeen(DialogueWindow::Position::Right));
    Click();
    RunSeconds(1);
    EXPECT_EQ(Seen(), "Two.");
    EXPECT_FALSE(isSeen(DialogueWindow::Position::Left));
    EXPECT_TRUE(isSeen(DialogueWindow::Position::Right));
}

TEST_F(DialogueSystemTest, ABangShakesTheBubbleThatComesWithIt) {
    Play(
        "title: A\n---\n<<position Quib left>>\nQuib: Hush.\n<<emotion boum>>\nQuib: Bang!\n"
        "Quib: Hush.\n===\n");
    // Looks at ten frames one by one, because the scale may happen to be 1 in one of them. The
    // second that follows lets the line finish, so that the next click is accepted.
    auto isShaking = [&] {
        bool isShaking = false;
        for (int i = 0; i < 10; ++i) {
            RunFrames(1);
            isShaking |= System().ActiveWindow()->Owner().transform.LocalScale().x != 1;
        }
        RunSeconds(1);
        return isShaking;
    };
    EXPECT_FALSE(isShaking());
    // The command stands before the second line. That one shakes, while the first and the third
    // stay still, so it holds for one line only.
    Click();
    EXPECT_TRUE(isShaking());
    Click();
    EXPECT_FALSE(isShaking());
}

TEST_F(DialogueSystemTest, TheScriptDecidesWhetherTapsReachTheHouse) {
    // Makes the comic the only thing that is switched on around a dialogue in battle, so that its
    // state shows whether the game thinks of one.
    FromJson(System(), R"({"dialogEnvironment": ["comics/noise.json"]})", "test");
    // Without a command the dialogue belongs to a battle: it catches taps and shows its
    // surroundings. Both adventure dialogues leave the surroundings off, and with false the taps
    // go through to the house. The last case switches from true to false on the way, and the later
    // command counts.
    const struct {
        const char* line;
        bool isCaught, isInBattle;
    } cases[] = {{"<<position Quib left>>\nQuib: One.", true, true},
                 {"<<adventure true>>\nnone: [dname=Owl/]One.", true, false},
                 {"<<adventure false>>\nnone: [dname=Owl/]One.", false, false},
                 {"<<adventure true>>\nnone: [dname=Owl/][continue/]One.\n<<adventure false>>\nnone: "
                  "[dname=Owl/]Two.",
                  false, false}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.line);
        const RoutineHandle playing = Play("title: A\n---\n" + std::string(one.line) + "\n===\n");
        RunSeconds(1.2);
        EXPECT_EQ(world.Part<Fingers>().IsOverUi({600, 600}), one.isCaught);
        EXPECT_EQ(Assets::Get<Object>("comics/noise.json")->IsActive(), one.isInBattle);
        Click();
        EXPECT_FALSE(playing.IsRunning()) << "they continue in any case";
    }
}

/// Takes two seconds each time a script uses it.
struct Look : Tracked, IDialogueMarker {
    // The registry knows the marker by reference, so it has to live as long as scripts may run it
    // and takes itself out at the end. The parameter chooses when the script runs it, at the
    // beginning of a line or at its end.
    explicit Look(ExecuteAt when) : when(when) { DialogueMarkers::Current().Register(*this); }
    ~Look() { DialogueMarkers::Current().Unregister(*this); }
    const std::string& MarkerId() const override { return id; }
    ExecuteAt ExecuteInDialogue() const override { return when; }
    Routine MarkerCoroutine() override {
        // Counts when a run begins, so a look that is cut short counts as well.
        ++looks;
        co_await Wait::ForSeconds(2);
    }

    void Reset() override { ++resets; }

    // The number that the scripts of these tests pass to their commands.
    const std::string id = "7";
    const ExecuteAt when;
    int looks = 0, resets = 0;
};

/// Whatever the player presses during the first second.
TEST_F(DialogueSystemTest, AScriptCanHoldThePlayerBack) {
    // Three ways to hold the player back: a line that can't be hurried, a wait between lines, and
    // a marker that takes its time. Next to each script stands what has to be seen after the
    // presses.
    const std::pair<const char*, const char*> scripts[] = {
        {"<<noInterruption>>\nQuib: It takes more than a second and a half until all of this has been typed, "
         "and until then he wants to be heard, whatever one does.",
         "(typing)"},
        {"Quib: One.\n<<waitS 2>>\nQuib: Two.", "One."},
        {"<<marker 7>>\nQuib: Look there!\nQuib: Seen it?", "Look there!"},
    };
    const Look look(IDialogueMarker::ExecuteAt::BeginningOfLine);
    for (const auto& [script, seen] : scripts) {
        SCOPED_TRACE(script);
        const RoutineHandle playing =
            Play("title: A\n---\n<<position Quib left>>\n" + std::string(script) + "\n===\n");
        RunSeconds(0.6);
        // With the 0.6 seconds before, the four rounds end about 1.4 seconds after the start. The
        // wait and the marker take two seconds, so neither can be over yet.
        for (int i = 0; i < 4; ++i) {
            Click();
            RunSeconds(0.15);
        }
        EXPECT_EQ(Seen(), seen);
        const Object& window = System().GetDialogueWindow(DialogueWindow::Position::Left)->Owner();
        // The counter goes on through the loop, but only the last script uses the marker, so this
        // is false for the first two.
        const bool isLooking = look.looks > 0;
        if (isLooking) EXPECT_FALSE(window.Find("Bubble/Continue")->IsActive()) << "no press would help";
        // Up to 20 rounds of waiting and clicking, almost nine seconds. That is enough for the
        // slowest script, and one that hangs ends the loop and fails below.
        for (int i = 0; i < 20 && playing.IsRunning(); ++i) {
            RunSeconds(0.4);
            Click();
        }
        EXPECT_FALSE(playing.IsRunning()) << "it goes on in the end";
    }
}

TEST_F(DialogueSystemTest, AMarkerOfASkippedDialogueDoesNotHoldUpTheNextOne) {
    const Look look(IDialogueMarker::ExecuteAt::BeginningOfLine);
    Play("title: A\n---\n<<position Quib left>>\n<<marker 7>>\nQuib: Look there!\n===\n");
    // The marker is stopped after 0.2 of its 2 seconds. The click comes about 1.4 seconds after
    // its start, so a dialogue that still waited for it would be running at the end.
    RunSeconds(0.2);
    System().StopDialog();
    const RoutineHandle next = Play("title: A\n---\n<<position Quib left>>\nQuib: One.\n===\n");
    RunSeconds(1.2);
    Click();
    EXPECT_FALSE(next.IsRunning());
}

TEST_F(DialogueSystemTest, CommandsCanWaitForTheEndOfALine) {
    // Both commands run a marker that asks for the end of the line, but only the first of them
    // then goes on to the next line without a press.
    for (const auto& [command, then] : {std::pair("marker", "Two."), std::pair("cameraFocus", "One.")}) {
        SCOPED_TRACE(command);
        // A new marker for every round, so that its counters start at zero.
        const Look look(IDialogueMarker::ExecuteAt::EndOfLine);
        Play("title: A\n---\n<<position Quib left>>\n<<" + std::string(command) +
             " 7>>\nQuib: One.\nQuib: Two.\n===\n");
        // The line has long been typed, yet the marker hasn't started: the end of a line is the
        // moment when the player goes on.
        RunSeconds(1.5);
        EXPECT_EQ(look.looks, 0);
        Click();
        RunSeconds(0.5);
        EXPECT_EQ(look.looks, 1);
        // Three seconds after the click the marker with its two seconds is over. After marker the
        // second line is shown, after cameraFocus still the first.
        RunSeconds(2.5);
        EXPECT_EQ(Seen(), then) << "only a marker goes on by itself";
        System().StopDialog();
        // The comparison gives 1 for marker and 0 for cameraFocus, so stopping resets the first
        // once and the other not at all.
        EXPECT_EQ(look.resets, command == std::string("marker")) << "nothing is left of what it showed";
        RunSeconds(1);
    }
}

/// Turns the house's camera, which takes no time.
struct Turn : Tracked, IDialogueMarker {
    // The house has a registry of its own. A marker that is registered there isn't found by the
    // commands for the battle, which use the other one, so the same number can be used in both.
    Turn() { DialogueMarkers::OfHouse().Register(*this); }
    ~Turn() { DialogueMarkers::OfHouse().Unregister(*this); }
    const std::string& MarkerId() const override { return id; }
    ExecuteAt ExecuteInDialogue() const override { return ExecuteAt::EndOfLine; }
    Routine MarkerCoroutine() override {
        // This is a plain function and no coroutine, so it counts as soon as it is called, and the
        // empty routine leaves nothing to wait for.
        ++turns;
        return {};
    }

    const std::string id = "7";
    int turns = 0;
};

TEST_F(DialogueSystemTest, TheCameraOfTheHouseDoesNotWaitForTheEndOfTheLine) {
    // The marker asks for the end of the line in both rounds. The camera turns before the click
    // nevertheless, while the dialogue marker waits for it.
    for (const auto& [command, turns] :
         {std::pair("adventureCameraFocus", 1), std::pair("adventureDialogueMarker", 0)}) {
        SCOPED_TRACE(command);
        const Turn marker;
        Play("title: A\n---\n<<position Quib left>>\n<<" + std::string(command) + " 7>>\nQuib: One.\n===\n");
        RunSeconds(1.5);
        EXPECT_EQ(marker.turns, turns);
        Click();
        // For the camera this also shows that the click doesn't turn it a second time.
        EXPECT_EQ(marker.turns, 1);
    }
}

TEST_F(DialogueSystemTest, AScriptCanAskForTheButtonThatItSpeaksOf) {
    const RoutineHandle playing =
        Play("title: A\n---\n<<position Quib left>>\n<<specialContinueAction combo>>\nQuib: C!\n===\n");
    RunSeconds(1.5);
    // While a special button is asked for, the usual key doesn't go on, although the line has been
    // shown long enough.
    Hold(Key::Space);
    EXPECT_TRUE(playing.IsRunning());
    Hold(Key::C);
    EXPECT_FALSE(playing.IsRunning());
    // Two commands add up instead of replacing each other, so either key alone is enough.
    for (const Key key : {Key::C, Key::R}) {
        const RoutineHandle either = Play(
            "title: A\n---\n<<position Quib left>>\n<<specialContinueAction combo>>\n"
            "<<specialContinueAction reset>>\nQuib: C or R!\n===\n");
        RunSeconds(1.5);
        Hold(key);
        EXPECT_FALSE(either.IsRunning());
    }
    const RoutineHandle next = Play(twoLines);
    RunSeconds(1.5);
    Hold(Key::C);
    EXPECT_EQ(Seen(), "One.") << "only for that dialogue";
}

TEST_F(DialogueSystemTest, TheLastLineCanStayOpenDuringTheBattle) {
    // Node B is there for the end of the test, where it has to replace the window that has stayed
    // open.
    const RoutineHandle playing = Play(
        "title: A\n---\n<<position Quib left>>\n<<keepLastWindowOpen>>\nQuib: Look!\n"
        "Quib: [continue/]Pull my nose.\n===\n"
        "title: B\n---\n<<position Quib left>>\nQuib: Ouch.\n===\n");
    RunSeconds(1.2);
    EXPECT_EQ(Seen(), "Look!");
    EXPECT_TRUE(playing.IsRunning()) << "every other line waits for the player";
    // The last line goes on by itself, so the routine ends as soon as it begins. The input is free
    // at once, and the line moves to the small window, where the typing continues.
    Click();
    EXPECT_FALSE(playing.IsRunning()) << "the battle goes on while it is being typed";
    EXPECT_FALSE(IsHeld());
    RunSeconds(1);
    const Object& small = *System().Owner().Find("Menu/Edge/Safe/Small");
    EXPECT_TRUE(small.IsActiveInTree());
    const auto& line = *small.Find("Bubble/Text")->Get<UiText>();
    EXPECT_EQ(line.Text(), "Pull my nose.");
    // "Pull my nose." has 13 characters, so the whole line is visible.
    EXPECT_EQ(line.VisibleCharacters(), 13) << "it has been typed meanwhile";
    for (const char* language : {"ja", "en"}) {
        world.Part<Locales>().Select(*Ref(world.Part<Locales>().Find(language)));
        EXPECT_TRUE(small.IsActiveInTree()) << "another language doesn't make it large";
        // The small window isn't the active one, so nothing is seen in the large ones.
        EXPECT_EQ(Seen(), "");
    }
    TakeErrors();  // this test's own lines aren't translated
    auto& battle = Object::Create("Battle").Add<Battleground>();
    // The line disappears while cards are resolved and enemies act, and it comes back when the
    // player plans again, so hiding it must not throw it away.
    for (const Phase phase : {Phase::PlayerResolution, Phase::Enemies, Phase::PlayerPlanification}) {
        battle.SetCurrentPhase(phase);
        RunFrames(1);
        EXPECT_EQ(small.IsActiveInTree(), phase == Phase::PlayerPlanification) << "it covers no fight";
    }
    System().StartDialogue({project.get(), "B"}, DialoguePlayer::Skip::Allowed);
    RunFrames(2);
    EXPECT_TRUE(IsHeld());
    EXPECT_FALSE(small.IsActive());
}

TEST_F(DialogueSystemTest, DialoguesThatCantGoOnEnd) {
    // A node that doesn't exist is reported, and the dialogue ends at once without keeping the
    // input.
    EXPECT_FALSE(Play(twoLines, DialoguePlayer::Skip::Allowed, "Nowhere").IsRunning());
    EXPECT_NE(TakeErrors(), "");
    EXPECT_FALSE(IsHeld());
    // If a question has no answer that can be chosen, the player could not go on, so the dialogue
    // ends instead of waiting.
    EXPECT_FALSE(Play("title: A\n---\n-> Never. <<if false>>\n===\n").IsRunning());
    EXPECT_FALSE(Play("title: A\n---\nOwl: I have no window.\n===\n").IsRunning());
    // Stopping the routine has to close the dialogue too, otherwise the input would stay taken
    // with nobody left to end it.
    Play(twoLines).Stop();  // as if the caller had been destroyed
    RunSeconds(0.5);
    EXPECT_FALSE(IsHeld());
    EXPECT_FALSE(System().DialogInProgress());

    // The handle belongs to node A, which is over after the jump. The dialogue itself goes on in
    // B, so DialogInProgress and the handle say different things here.
    const RoutineHandle first = Play(
        "title: A\n---\n<<jump B>>\n===\ntitle: B\n---\n"
        "<<position Quib left>>\nQuib: Still here.\n===\n");
    EXPECT_FALSE(first.IsRunning()) << "its own node is over";
    RunSeconds(1.1);
    EXPECT_EQ(Seen(), "Still here.");
    Click();
    EXPECT_FALSE(System().DialogInProgress());
}

TEST_F(DialogueSystemTest, AnotherLanguageIsReadAtOnce) {
    Play(twoLines);
    RunSeconds(1.1);
    auto& locales = world.Part<Locales>();
    locales.Select(*Ref(locales.Find("ja")));
    // The test's lines have no translation, so the original text is shown and an error names the
    // missing one.
    EXPECT_EQ(Seen(), "One.") << "it needn't be typed again";
    EXPECT_TRUE(TakeErrors().ends_with("Test: \"A/One.\" isn't translated\n"));
    RunSeconds(0.5);
    Click();
    // The error starts with the project, a colon, a space and a quotation mark, 4 + 3 = 7
    // characters, so the key begins at 7. It comes only now because a line is translated when it
    // is shown.
    EXPECT_EQ(TakeErrors().find("A/Two, and"), 7);
}

/// Two lines, in letters that can be read on a phone.
TEST_F(DialogueSystemTest, EveryLineOfTheGameFitsIntoItsBubble) {
    const Object& window = *System().Owner().Find("Menu/Left");
    const Object& answer = *System().Owner().Find("Menu/Edge/Safe/Answers/First");
    Play(twoLines);  // opens the menu, which lays out the windows
    for (const char* language : {"en", "ja"}) {
        world.Part<Locales>().Select(*Ref(world.Part<Locales>().Find(language)));
        for (const auto& file : std::filesystem::directory_iterator("content/dialogue")) {
            if (file.path().extension() != ".txt") continue;
            const std::string path = "dialogue/" + file.path().filename().string();
            const auto& script = *Assets::Get<ScriptProject>(path)->script;
            for (const ScriptLine& line : script.lines) {
                // A line doesn't know whether it is an answer. It is one if an option step points
                // to it, which is compared by address because two lines may have the same text.
                const bool isAnswer = std::ranges::any_of(script.steps, [&](const ScriptStep& step) {
                    return step.kind == ScriptStep::Kind::Option && &script.lines[step.index] == &line;
                });
                LineText text;
                // Reads the commands out of the line, so that only what the player sees is
                // measured.
                text.Read(TranslatedText(script, line));
                UiText& shown = *(isAnswer ? answer.Find("Text") : window.Find("Bubble/Text"))->Get<UiText>();
                // The name of a key takes the place of its placeholder, as a typical width.
                shown.SetText(std::regex_replace(text.text, std::regex("%\\w+%"), "Tab"));
                // Answers may be a little smaller than spoken lines, 24 instead of 32, but both
                // must fit on two lines.
                EXPECT_GE(shown.Layout().LetterSize(), isAnswer ? 24 : 32) << language << ": " << text.text;
                EXPECT_LE(shown.Layout().LineCount(), 2) << language << ": " << text.text;
            }
        }
    }
    TakeErrors();  // this test's own lines aren't translated
}

TEST_F(DialogueSystemTest, VariablesLiveInTheSavedGame) {
    // Numbers and truth values are saved as text under a key made of their type and name, such as
    // "System.Single/$coins".
    Play("title: A\n---\n<<set $door to true>>\n<<set $coins to 1.5>>\n<<set $name to \"Owl\">>\n===\n");
    GameSave& save = *SaveKeeper::Current().Save();
    EXPECT_EQ(*save.DialogVariables().Find("System.Single/$coins"), "1.5");
    EXPECT_EQ(*save.DialogVariables().Find("System.Boolean/$door"), "True");
    // A variable that the game sets can be read by scripts, here 3 - 1 = 2, but no entry for it is
    // written into the save.
    System().SetVariable("$turns", 3);
    Play("title: A\n---\n<<set $left to $turns - 1>>\n===\n");
    EXPECT_EQ(*save.DialogVariables().Find("System.Single/$left"), "2");
    EXPECT_FALSE(save.DialogVariables().Find("System.Single/$turns"));

    GameSave other;
    // An older save can hold whole numbers, a comma as the decimal sign, a value that can't be
    // read and a key without a type. Only the unreadable value is reported.
    other.SetDialogVariables({{"System.Int32/$coins", "4"},
                              {"System.Single/$half", "0,5"},
                              {"System.Boolean/$door", "perhaps"},
                              {"Odd", "1"}});
    SaveKeeper::Current().Overwrite(other);
    EXPECT_NE(TakeErrors().find("$door"), std::string::npos);
    // With the values from above this is 4 + 0.5 * 2 = 5. Writing it saves the variable as
    // System.Single and removes the old entry, so that there aren't two values for one name.
    Play("title: A\n---\n<<set $coins to $coins + $half * 2>>\n===\n");
    EXPECT_EQ(*save.DialogVariables().Find("System.Single/$coins"), "5");
    EXPECT_FALSE(save.DialogVariables().Find("System.Int32/$coins"));
    EXPECT_TRUE(save.DialogVariables().Find("Odd")) << "perhaps a newer game can read it";
}

TEST_F(DialogueSystemTest, AllVariablesCanBeCopied) {
    GameSave& save = *SaveKeeper::Current().Save();
    auto& storage = *System().Owner().Get<QuibVariableStorage>();
    storage.Set("$turns", 3);
    storage.DoNotSaveVariable("$now");
    // The false keeps what was there, so $turns survives beside the new variables. $now is among
    // the values but not in the save, which leaves $coins, $turns, $name and $door, four entries.
    storage.SetAllVariables({{{"$coins", 2}, {"$now", 9}}, {{"$name", "Owl"}}, {{"$door", true}}}, false);
    const auto all = storage.GetAllVariables();
    EXPECT_EQ(all.floats, (std::map<std::string, float>{{"$coins", 2}, {"$now", 9}, {"$turns", 3}}));
    EXPECT_EQ(all.strings.at("$name"), "Owl");
    EXPECT_EQ(save.DialogVariables().Size(), 4u) << "without the one of the moment";
    // The true clears everything first. Only $turns remains, now as a truth value, and its entry
    // as a number is gone.
    storage.SetAllVariables({{}, {}, {{"$turns", false}}}, true);
    EXPECT_FALSE(storage.Contains("$coins"));
    ASSERT_EQ(save.DialogVariables().Size(), 1u);
    EXPECT_EQ(*save.DialogVariables().Find("System.Boolean/$turns"), "False") << "its kind has changed";
    // A name has to begin with a dollar sign, otherwise it is refused with an exception.
    EXPECT_THROW(storage.Set("coins", 1), std::invalid_argument);
}

}  // namespace
}  // namespace quib
