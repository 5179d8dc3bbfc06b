/*
 * Plays the opening lessons in a whole running game, by simulated touch, mouse and keys, and
 * checks which dialogue node is current after each step. SetUp passes through the bedroom and the
 * adventure scene into the first tutorial battle and hears out the talk there. From then on a test
 * alternates between acting on the field and Listen, which presses on until the player has control
 * again. Asked reads the current request, so the checks mostly compare short node names. The game
 * reacts while frames run, so the helpers run some after an input before anything is checked.
 */
#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <set>

#include "app/WholeGameTest.h"
#include "battle/elements/CurrentControls.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/rendering/FigureShape.h"
#include "core/ui/UiPlaces.h"
#include "engine/data/Assets.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/input/Devices.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/ScriptProject.h"
#include "input/camera/CameraManager.h"
#include "tween/Animate.h"
#include "ui/menus/MenuManager.h"

namespace quib {
namespace {

/// Does by touch what the game has just asked for.
class FirstLessonTest : public WholeGameTest {
protected:
    // The order matters: the dialogue windows are handed over once the adventure scene is there,
    // and the battle is loaded after that. WaitFor reports failure with a negative number. A fatal
    // failure in here makes GoogleTest skip the test body.
    void SetUp() override {
        run.emplace(home, "scenes/bedroom.json");
        ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
        DialogueSystem& system = *DialogueSystem::Instance();
        system.Runner().SetViews({system.Windows().begin(), system.Windows().end()});
        // Passed by address, so it has to outlive the loading. It lives until SetUp ends, which
        // covers the wait for the level.
        const LoadSettings atOnce;
        GameManager::Current().LoadBattle(*Catalog::Current().Settings()->chapters.front(), &atOnce);
        ASSERT_GE(WaitFor("levels/tutorial-1.json"), 0);
        Listen();
    }

    /// Runs until the player may play.
    void Listen() {
        // Gives a talk that the last step has set off time to open. Without these frames the loop
        // could find the input free and leave too early.
        run->RunFrames(100);
        // At most 20 presses with 50 frames after each, so a talk that doesn't end fails the
        // assertion below instead of hanging the test.
        for (int i = 0; i < 20 && MenuManager::Instance()->CaptureInput(); ++i) {
            DialogueSystem::Instance()->ContinueButton(DialogueSystem::Press::IgnoresInputLock);
            run->RunFrames(50);
        }
        // Called from a test, this ends only Listen: the failure is recorded, but the test goes
        // on.
        ASSERT_FALSE(MenuManager::Instance()->CaptureInput());
    }
    // The finger stays down for three frames, so that the game sees touch and release in different
    // frames.
    void Tap(glm::vec2 place) {
        InputDevices().FingerDown(0, place);
        run->RunFrames(3);
        InputDevices().FingerUp(0, place);
        run->RunFrames(10);
    }
    // Expects a finger that is already down and leaves it down, so the caller decides where and
    // whether to lift it. The ten steps end exactly at the goal: from x = 0 to x = 200 the finger
    // reports 20, 40 and so on up to 200.
    void MoveFinger(glm::vec2 from, glm::vec2 to) {
        for (int i = 1; i <= 10; ++i) {
            run->RunFrames(1);
            InputDevices().FingerMoved(0, glm::mix(from, to, i / 10.0f));
        }
        // The finger rests at its goal, so that callers can check what the game does while it is
        // still held.
        run->RunFrames(100);
    }
    // Drags a hero by a number of cells. Both screen places are worked out before the finger goes
    // down, so a camera that moves during the drag doesn't bend the path.
    void Lead(const PlayerElement& hero, glm::ivec2 way) {
        const glm::vec2 start = PlaceOf(hero), end = PlaceOf(hero, way);
        InputDevices().FingerDown(0, start);
        MoveFinger(start, end);
        InputDevices().FingerUp(0, end);
        run->RunFrames(20);
    }
    Devices& InputDevices() { return run->world.Part<Devices>(); }
    // Goes from cell to world to screen through the camera as it is now, so a result goes stale
    // when the camera moves. The hero must stand on a cell.
    static glm::vec2 PlaceOf(const PlayerElement& hero, glm::ivec2 away = {0, 0}) {
        const Cell& cell = *hero.MainCell();
        return CameraManager::Main()->Cam()->WorldToScreen(
            cell.HomeGrid().WorldPointForCell(cell.coords + away));
    }
    // Cuts off the ending for button players, so "1-walk-buttons" and "1-walk" both give "1-walk".
    // Without that ending find returns npos and substr keeps the whole name.
    static std::string Asked() {
        const std::string& node = DialogueSystem::Instance()->CurrentDialogue().nodeName;
        return node.substr(0, node.find("-buttons"));
    }
};

TEST_F(FirstLessonTest, ARequestComesBackAfterAnExplanation) {
    // Levels are counted from 0 here but from 1 in the file names, so 2 loads tutorial-3.
    Battleground::Current().LoadLevel(*Catalog::Current().Settings()->chapters.front(), 2);
    ASSERT_GE(WaitFor("levels/tutorial-3.json"), 0);
    Listen();
    ASSERT_EQ(Asked(), "3-together");
    // No frame runs before the check, so the explanation has to begin within this call.
    Battleground::Current().ComboTutoButtonClicked();
    EXPECT_EQ(Asked(), "combo");
    Listen();
    EXPECT_EQ(Asked(), "3-together");
}

TEST_F(FirstLessonTest, EachRequestStaysUntilItIsDone) {
    const Battleground& battle = Battleground::Current();
    EXPECT_EQ(Asked(), "1-walk");
    // Kept for the way back as well: the finger later returns to the very point where it took hold
    // of him.
    const glm::vec2 start = PlaceOf(*battle.QuibPlayer()), end = PlaceOf(*battle.QuibPlayer(), {0, 1});
    InputDevices().FingerDown(0, start);
    MoveFinger(start, end);
    EXPECT_TRUE(battle.QuibPlayer()->plan.HasStartedPlanning());
    EXPECT_EQ(Asked(), "1-walk") << "nobody takes him out of the player's hand";
    // Back without lifting the finger, so the release happens on the cell where he started and no
    // step is left to confirm.
    MoveFinger(end, start);
    InputDevices().FingerUp(0, start);
    Listen();
    EXPECT_EQ(Asked(), "1-walk") << "the player has changed his mind";
    Lead(*battle.QuibPlayer(), {0, 1});
    Listen();
    EXPECT_EQ(Asked(), "1-swap");
    // Time alone must not move the lesson on.
    run->RunFrames(1000);
    EXPECT_EQ(Asked(), "1-swap") << "however long he takes";
    // Selecting the other hero is enough to get the next request, without hearing out or doing
    // anything else first.
    battle.Commander()->SetSelected(battle.ZendriPlayer());
    run->RunFrames(10);
    EXPECT_EQ(Asked(), "1-too") << "the player knows what comes next";
    EndGame();
}

TEST_F(FirstLessonTest, TheFistsAreExplainedWhileTheyAreThere) {
    Battleground& battle = Battleground::Current();
    battle.LoadLevel(*Catalog::Current().Settings()->chapters.front(), 2);
    ASSERT_GE(WaitFor("levels/tutorial-3.json"), 0);
    Listen();
    PlayerElement& zendri = *battle.ZendriPlayer();
    Lead(zendri, {1, -1});
    battle.EndPlayerMovement();  // the big bonk eats the stars
    // Each Listen runs at least 100 frames, so this also waits for the monsters' turn. If the
    // request doesn't come within ten rounds, the expectations below report it.
    for (int i = 0; i < 10 && Asked() != "3-pair"; ++i)
        Listen();
    // Twice, because the request has to change and come back again after it was taken back once.
    for (int i = 0; i < 2; ++i) {
        Lead(zendri, {1, -1});
        EXPECT_EQ(Asked(), "3-choose");
        zendri.ResetMovement();
        run->RunFrames(20);
        EXPECT_EQ(Asked(), "3-pair") << "he has taken it back";
    }
    EndGame();
}

TEST_F(FirstLessonTest, SomeRequestsAreForOneTurn) {
    for (const auto& [level, request] : {std::pair(1, "2-turn-round"), {3, "4-stars"}}) {
        Battleground::Current().LoadLevel(*Catalog::Current().Settings()->chapters.front(), level);
        // The level is an index and the file name counts from 1: level 1 waits for tutorial-2,
        // level 3 for tutorial-4.
        ASSERT_GE(WaitFor("levels/tutorial-" + std::to_string(level + 1) + ".json"), 0);
        Listen();
        EXPECT_EQ(Asked(), request);
        Battleground::Current().EndPlayerMovement(true);
        run->RunFrames(10);
        EXPECT_EQ(Asked(), "");
    }
    EndGame();
}

TEST_F(FirstLessonTest, MousePlayersAreTaughtToDragUntilTheyPressAKey) {
    const Object* page = run->world.scenes.FindObject("CharacterMovement");
    ASSERT_TRUE(page);
    // A picture may have no hand, hence the null check. A hand counts only if its parents are
    // active too, so those in hidden pictures don't.
    auto isHandSeen = [page] {  // in the picture shown now
        return std::ranges::any_of(page->Children(), [](const Object* picture) {
            const Object* hand = picture->Find("Hand");
            return hand && hand->IsActiveInTree();
        });
    };
    InputDialogueReference lesson;
    lesson.ReadText("Tutorial/1-walk");
    // Two places with frames between them, so that the game sees the mouse travel and not just
    // appear.
    InputDevices().MoveMouse({300, 300});
    run->RunFrames(2);
    InputDevices().MoveMouse({400, 300});
    run->RunFrames(2);
    EXPECT_TRUE(InputManager::Main()->UsingKeyboard()) << "which is one with the mouse";
    // Compares the full node name, because Asked would cut off the very ending that tells the two
    // versions apart.
    EXPECT_EQ(lesson.Choose(LessonControls()).nodeName, "1-walk");
    EXPECT_TRUE(isHandSeen());
    InputDevices().Press(Key::Enter);
    run->RunFrames(2);
    InputDevices().Release(Key::Enter);
    EXPECT_EQ(lesson.Choose(LessonControls()).nodeName, "1-walk") << "that only goes on in a talk";
    InputDevices().Press(Key::R);
    run->RunFrames(2);
    InputDevices().Release(Key::R);
    run->RunFrames(2);
    EXPECT_EQ(lesson.Choose(LessonControls()).nodeName, "1-walk-buttons");
    EXPECT_FALSE(isHandSeen());
    EndGame();
}

/// On the field, in the bed, beside his lines, and in the picture that explains the controls.
TEST_F(FirstLessonTest, TappingAnyPictureOfAHeroSelectsHim) {
    const Battleground& battle = Battleground::Current();
    // Splits the path at its first slash: "Book/Staples" looks for Book in the scenes and for
    // Staples below it. The path needs a slash: without one, root + 1 wraps around to 0 and the
    // whole name would be sought again below the object.
    auto middleOf = [&](const std::string& path) {
        const size_t root = path.find('/');
        Object* object = run->world.scenes.FindObject(path.substr(0, root));
        if (object) object = object->Find(path.substr(root + 1));
        return object ? GetScreenRect(UiRect::Of(*object)).Center() : glm::vec2(0);
    };
    // Selects the guest first, so that the next tap has a selection to change.
    Tap(PlaceOf(*battle.ZendriPlayer()));
    EXPECT_EQ(battle.Commander()->Selected(), battle.ZendriPlayer());
    Tap(middleOf("Dialogues/Menu/Edge/Safe/Small/Head"));
    EXPECT_EQ(battle.Commander()->Selected(), battle.QuibPlayer()) << "the hero who speaks";
    DialogueSystem::Instance()->StartDialogue({Assets::Get<ScriptProject>("dialogue/Tutorial.txt"), "1-swap"},
                                              DialoguePlayer::Skip::Refused);
    Listen();
    run->RunFrames(100);
    for (const char* face : {"Dialogues/Menu/Edge/Safe/Small/Head", "Dialogues/Menu/Edge/Safe/Small/Bubble",
                             "Book/Staples", "Interface/Heroes/Switch/Guest"}) {
        // Undoes the last tap. Otherwise a face that does nothing would pass, because Zendri would
        // still be selected.
        battle.Commander()->SetSelected(battle.QuibPlayer());
        Tap(middleOf(face));
        EXPECT_EQ(battle.Commander()->Selected(), battle.ZendriPlayer()) << face;
    }
    EndGame();
}

/// Read-aloud lines use the same windows as written ones.
TEST_F(FirstLessonTest, TheFieldLiesStillWhileALessonIsReadAloud) {
    DialogueSystem::Instance()->StartDialogue({Assets::Get<ScriptProject>("dialogue/Tutorial.txt"), "1-turn"},
                                              DialoguePlayer::Skip::Refused);
    // The camera may settle for five frames before its place is taken as the reference.
    run->RunFrames(5);
    const auto& camera = *CameraMovementManagerXZ::Instance();
    const glm::vec2 place = camera.Place();
    for (int i = 0; i < 70; ++i) {
        run->RunFrames(1);
        // Compares exactly, with no tolerance, and stops at the first frame that differs instead
        // of reporting up to 70 of them.
        ASSERT_EQ(camera.Place(), place) << "in frame " << i;
    }
    EndGame();
}

TEST_F(FirstLessonTest, EveryTapGetsAnAnswer) {
    const Battleground& battle = Battleground::Current();
    // Figures stand upright along the world's z axis, so the height of the picture's middle is
    // added there. Tapping the bare position would aim at the feet.
    auto middleOf = [](const CellElement& element) {
        return CameraManager::Main()->Cam()->WorldToScreen(element.Owner().transform.WorldPosition() +
                                                           glm::vec3(0, 0, FigureBounds(element).Center().y));
    };
    // Loops over a copy, because Tap runs frames and the battle's own list may change meanwhile.
    for (const Ref<CellElement>& element : std::vector(battle.AllElements())) {
        if (!element->Is(ElementKind::Enemy)) continue;
        Tap(middleOf(*element));
        // Tap runs ten frames after the release, so the answer has to be an animation that is
        // still going by then.
        EXPECT_TRUE(Animate::Has(SpriteRendererOf(*element)->Owner()))
            << element->Owner().Name() << " sleeps, but nods";
    }
    // Selected beforehand, so that the tap can't answer by changing the selection.
    battle.Commander()->SetSelected(battle.QuibPlayer());
    Tap(middleOf(*battle.QuibPlayer()));
    EXPECT_TRUE(Animate::Has(SpriteRendererOf(*battle.QuibPlayer())->Owner())) << "he was selected already";
    EndGame();
}

TEST_F(FirstLessonTest, BeginsAnewAfterADefeat) {
    Battleground& battle = Battleground::Current();
    ASSERT_TRUE(battle.QuibPlayer());
    // Far more than the 100 hitpoints he is expected to have after the new start.
    battle.QuibPlayer()->ReceiveAttack({.damage = 1000, .damageType = DamageType::Pierce});
    // The level awaited next has the same name as the one just lost, so the defeat gets time to
    // take effect first.
    run->RunFrames(50);
    ASSERT_GE(WaitFor("levels/tutorial-1.json"), 0);
    Listen();
    EXPECT_EQ(Asked(), "1-walk");
    EXPECT_EQ(battle.QuibPlayer()->Hitpoints()->Hitpoints(), 100);
    EndGame();
}

TEST_F(FirstLessonTest, AHandShowsWhatToDoAfterAWhile) {
    const Object& hand = *run->world.scenes.FindObject("Lessons")->Find("Hand");
    // While the finger is down the hand must be hidden. The first call starts the wait from a
    // fresh touch, the second shows that a touch hides a visible hand.
    const auto touch = [&] {
        InputDevices().FingerDown(0, {20, 700});
        run->RunFrames(3);
        EXPECT_FALSE(hand.IsActiveInTree());
        InputDevices().FingerUp(0, {20, 700});
    };
    touch();
    run->RunFrames(900);
    EXPECT_TRUE(hand.IsActiveInTree());
    touch();
    EndGame();
}

TEST_F(FirstLessonTest, FollowingTheHandHitsTwoSleepersAtOnce) {
    Battleground& battle = Battleground::Current();
    battle.LoadLevel(*Catalog::Current().Settings()->chapters.front(), 2);
    ASSERT_GE(WaitFor("levels/tutorial-3.json"), 0);
    Object& hand = *run->world.scenes.FindObject("Lessons")->Find("Hand");
    // The point of the hand that lies on its pivot, in screen coordinates. With min (100, 200),
    // size (40, 60) and pivot (0.5, 1) it is (120, 260). Asked anew each time, since the hand
    // moves.
    const auto tip = [&] {
        UiRect& rect = UiRect::Of(hand);
        const Rect seen = GetScreenRect(rect);
        return seen.min + rect.Pivot() * seen.size;
    };
    // Each round follows one hint of the hand, or ends the turn if none comes. Eight rounds at
    // most, so a hand that leads nowhere can't keep the test running.
    for (int i = 0; i < 8 && battle.heroes.PlayerCombination() != ActionPatternType::ComboAssist; ++i) {
        Listen();
        for (int frame = 0; frame < 900 && !hand.IsActiveInTree(); ++frame)
            run->RunFrames(1);
        if (!hand.IsActiveInTree()) {  // the player knows how to end his turn
            battle.EndPlayerMovement();
            run->RunFrames(400);
            continue;
        }
        glm::vec2 from = tip(), to = from;
        // Compares the places of the tip in successive frames. A leap of 50 or more means that the
        // hand has jumped back to its start: after x = 300, 310, 120 the loop ends with to at 120.
        // A hand that stays put leaves the loop after 160 frames.
        for (int frame = 0; frame < 160 && glm::distance(from, to) < 50; ++frame) {  // until it begins anew
            from = std::exchange(to, tip());
            run->RunFrames(1);
        }
        from = to;
        // By now the hand should have reached the place it leads to, which becomes the end of the
        // drag.
        run->RunFrames(80);
        to = tip();
        InputDevices().FingerDown(0, from);
        for (int step = 1; step <= 20; ++step) {
            run->RunFrames(1);
            InputDevices().FingerMoved(0, glm::mix(from, to, float(step) / 20));
        }
        run->RunFrames(from == to ? 120 : 2);  // holds what it only points at
        InputDevices().FingerUp(0, to);
        run->RunFrames(200);
    }
    std::set<const CellElement*> struck;
    // Collects addresses in a set, so a sleeper struck by both heroes counts once.
    for (const Ref<PlayerElement>& hero : battle.heroes.All())
        struck.merge(hero->FindStruck());
    EXPECT_EQ(struck.size(), 2);
    EndGame();
}

}  // namespace
}  // namespace quib
