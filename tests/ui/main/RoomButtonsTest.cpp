/*
 * Checks the buttons with which a player leaves a battle or a room: where they can be used, where
 * they lead and when a question comes first. The fixture writes a ship, its scene and a menu with
 * both buttons on top of the game that FlowTest provides. A test writes its extra files before
 * StartGame(), then loads a battle and gives it two seconds. Menus are copied only after that, so
 * that their buttons meet the situation to be judged.
 */
#include "engine/TestListener.h"
#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/objects/Copy.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/FlowParts.cpp"  // each layer has its own test program
#include "game/flow/FlowTest.h"
#include "game/save/SaveKeeper.h"
#include "ui/buttons/QuibButton.h"
#include "ui/main/UIAskBeforeLeaving.h"
#include "ui/main/UIHouseButton.h"
#include "ui/main/UISpaceShipButton.h"

namespace quib {
namespace {

class RoomButtonsTest : public FlowTest {
protected:
    RoomButtonsTest() {
        Write("ship.json", R"({"class": "RoomAsset", "identifier": "Ship",
            "roomScene": {"path": "scenes/ship.json"}})");
        Write("scenes/ship.json", R"({"name": "ship"})");
        // The four spawn points have different names, so the log shows not only which room was
        // loaded but also where the player came from.
        Write("buttons.json", R"({"name": "Buttons", "children": [
            {"name": "House", "components": [{"class": "QuibButton"}, {"class": "UIHouseButton",
                "loadingPreset": "Default", "roomToLoad": "kitchen.json", "spawnPointFromBattle": "bed", "spawnPointFromSpaceShip": "door"}]},
            {"name": "Ship", "components": [{"class": "QuibButton"}, {"class": "UISpaceShipButton", "loadingPreset": "Default",
                "spawnPointFromBattle": "hatch", "spawnPointFromHouse": "ladder"}]}]})");
    }

    /// Opens a menu with both buttons, and returns which of them can be used.
    std::string Usable() {
        // The old menu is replaced by a new copy, so that the buttons judge the present place and
        // not the one where they were first made.
        if (buttons) buttons->Destroy();
        buttons = &Copy(*Assets::Get<Object>("buttons.json"));
        std::string names;
        for (auto* button : buttons->AllInChildren<QuibButton>())
            if (button->IsInteractable()) names += button->Owner().Name() + " ";
        return names;
    }
    // Presses a button of the menu that Usable() made last, so Usable() has to be called before.
    // The two seconds let the room load, and the log then says which room it was and at which
    // spawn point.
    std::string Press(const std::string& name) {
        buttons->Find(name)->Get<QuibButton>()->Press();
        RunSeconds(2);
        return TakeLog();
    }

    Ref<Object> buttons;
};

TEST_F(RoomButtonsTest, TheyLeadHomeFromWhereverThatIsPossible) {
    StartGame();
    // The settings are given the ship that the fixture wrote, so that the Ship button has a room
    // to lead to.
    Assets::Get<GameSettings>("settings.json")->spaceShip = Assets::Get<RoomAsset>("ship.json");
    EXPECT_EQ(Usable(), "") << "on the title";

    Game().LoadBattle(Level(1));
    RunSeconds(2);
    EXPECT_EQ(Usable(), "House Ship ");
    // The way goes from the battle to the ship's hatch, from the ship to the door of the house,
    // and from the house to the ship's ladder. In either room the button that leads to that same
    // room cannot be used.
    EXPECT_NE(Press("Ship").find("room Ship at hatch"), std::string::npos);
    EXPECT_EQ(Usable(), "House ");
    EXPECT_NE(Press("House").find("room Kitchen at door"), std::string::npos);
    EXPECT_EQ(Usable(), "Ship ");
    EXPECT_NE(Press("Ship").find("room Ship at ladder"), std::string::npos);
}

TEST_F(RoomButtonsTest, AfterTheTutorialEveryBattleCanBeLeftForTheHouse) {
    Write("scenes/battle.json",
          R"({"name": "Battle", "components": [{"class": "FakeBattleMode", "keepsHeroes": true}]})");
    StartGame();
    SaveKeeper::Current().Reset();
    Game().LoadBattle(Level(1));
    RunSeconds(2);
    EXPECT_EQ(Usable(), "");
    // The battle goes on unchanged and only the save is different, so it is the completed chapter
    // that makes the House button usable.
    SaveKeeper::Current().Save()->CompleteChapter("Tutorial");
    EXPECT_EQ(Usable(), "House ");
}

TEST_F(RoomButtonsTest, AQuestionHidesOtherTextsAndOnlyOneIsAskedAtATime) {
    // Both buttons share one question and hide the same words, as two ways out of one menu.
    Write("both.json", R"({"name": "Both", "children": [
        {"name": "Question", "active": false}, {"name": "Other words"},
        {"name": "Title", "components": [{"class": "QuibButton"}, {"class": "UIAskBeforeLeaving", "question": "Both/Question", "hiddenWhileAsking": ["Both/Other words"]}]},
        {"name": "Quit", "components": [{"class": "QuibButton"}, {"class": "UIAskBeforeLeaving", "question": "Both/Question", "hiddenWhileAsking": ["Both/Other words"]}]}]})");
    StartGame();
    Game().LoadBattle(Level(1));
    RunSeconds(2);
    Object& menu = Copy(*Assets::Get<Object>("both.json"));
    EXPECT_TRUE(menu.Find("Other words")->IsActive());
    // MayPress() is more than a query: when it returns false here, it has also opened the question
    // and hidden the other words. Title asks first, then Quit takes the question over.
    for (const char* name : {"Title", "Quit"}) {
        EXPECT_FALSE(menu.Find(name)->Get<UIAskBeforeLeaving>()->MayPress());
        EXPECT_TRUE(menu.Find("Question")->IsActive());
        EXPECT_FALSE(menu.Find("Other words")->IsActive());
    }
    EXPECT_FALSE(menu.Find("Title")->Get<UIAskBeforeLeaving>()->MayPress()) << "the question was taken back";
}

TEST_F(RoomButtonsTest, ThePlayerIsAskedBeforeABattleIsLost) {
    Write("leave.json", R"({"name": "Leave", "children": [
        {"name": "Question", "active": false},
        {"name": "Button", "components": [{"class": "QuibButton"}, {"class": "UIAskBeforeLeaving", "question": "Leave/Question"}]}]})");
    StartGame();
    // Tells whether a press got through to the listeners of OnClick. The listener lives only as
    // long as one call, so each press is judged by itself.
    const auto press = [](const Object& menu) {
        bool isHeard = false;
        auto& button = *menu.Find("Button")->Get<QuibButton>();
        const TestListener listener(button.OnClick, [&] { isHeard = true; });
        button.Press();
        return isHeard;
    };
    // On the title no battle can be lost, so the first press goes through.
    Object& title = Copy(*Assets::Get<Object>("leave.json"));
    EXPECT_TRUE(press(title));

    Game().LoadBattle(Level(1));
    RunSeconds(2);
    Object& menu = Copy(*Assets::Get<Object>("leave.json"));
    // The first press only opens the question. A second one right after it is dropped as well, and
    // a press half a second later counts as the answer.
    EXPECT_FALSE(press(menu));
    EXPECT_TRUE(menu.Find("Question")->IsActive());
    EXPECT_FALSE(press(menu)) << "a double click";
    RunSeconds(0.5);
    EXPECT_TRUE(press(menu)) << "he means it";
    // Hiding and showing the menu forgets the question, so the player has to be asked again and
    // the next press does not get through.
    menu.SetActive(false);
    menu.SetActive(true);
    EXPECT_FALSE(menu.Find("Question")->IsActive());
    EXPECT_FALSE(press(menu)) << "the next time he is asked anew";
}

}  // namespace
}  // namespace quib
