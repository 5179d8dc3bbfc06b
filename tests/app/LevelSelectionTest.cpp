#include <algorithm>
#include <glm/geometric.hpp>

#include "adventure/camera/AdventureCameraMovement.h"
#include "adventure/house/House.h"
#include "adventure/interactions/AdventureLevelSelectionInteraction.h"
#include "app/WholeGameTest.h"
#include "battle/flow/Battleground.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Devices.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/save/SaveKeeper.h"
#include "ui/levels/LevelSelectionManager.h"
#include "ui/levels/UIChapterButton.h"
#include "ui/levels/UILevelMapButton.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"

namespace quib {
namespace {

class LevelSelectionTest : public WholeGameTest {
protected:
    /// Wins this many levels of the tutorial and returns to the title.
    void LeaveTutorialAfter(int wonLevels) {
        StartGame();
        ASSERT_GT(WaitFor("scenes/title.json"), 0);
        Press("New game");
        for (int level = 1; level <= wonLevels; ++level) {
            ASSERT_GE(WaitFor("levels/tutorial-" + std::to_string(level) + ".json"), 0);
            run->RunFrames(60);
            Press("Go on");
        }
        ASSERT_GE(WaitFor("levels/tutorial-" + std::to_string(wonLevels + 1) + ".json"), 0);
        run->RunFrames(60);
        GameManager::Current().LoadStartScene();
        ASSERT_GT(WaitFor("scenes/title.json"), 0);
    }
    void PressKey(Key key) {
        auto& devices = run->world.Part<Devices>();
        devices.Press(key);
        run->RunFrames(2);
        devices.Release(key);
        run->RunFrames(2);
    }
    /// The control that a key leads to from there, or null.
    static Selectable* Beside(Selectable& from, MoveDirection way) {
        MoveEvent event{way, {}};
        from.OnMove(event);
        return event.next ? event.next->Get<Selectable>() : nullptr;
    }
    std::string Selected() {
        const Object* selected = run->world.Part<EventSystem>().Selected();
        return selected ? selected->Name() : "";
    }
    static QuibButton& Level(const std::string& chapter, const std::string& number) {
        Object& menu = LevelSelectionManager::Instance()->Owner();
        return *menu.Find("Maps")->Find(chapter)->Find(number)->Get<QuibButton>();
    }
};

TEST_F(LevelSelectionTest, AfterTheTutorialWasLeftContinueOffersAChoiceOfLevels) {
    LeaveTutorialAfter(2);
    Press("Continue");
    run->RunFrames(40);
    EXPECT_EQ(MenuManager::Instance()->TopMenuId(), MenuId::LevelSelection);
    EXPECT_TRUE(Level("Tutorial", "3").IsInteractable());
    EXPECT_FALSE(Level("Tutorial", "4").IsInteractable());

    PressKey(Key::Right);
    EXPECT_EQ(Selected(), "3") << "where he last fought";
    PressKey(Key::Right);
    EXPECT_EQ(Selected(), "3") << "the next one isn't open yet";
    PressKey(Key::Left);
    EXPECT_EQ(Selected(), "2");
    PressKey(Key::Backspace);
    EXPECT_EQ(Selected(), "Tutorial") << "back to the chapters";
    PressKey(Key::Backspace);
    run->RunFrames(40);
    EXPECT_EQ(MenuManager::Instance()->TopMenuId(), MenuId::None) << "and back to the title";

    Press("Continue");
    run->RunFrames(40);
    Level("Tutorial", "2").Press();
    ASSERT_GT(WaitFor("levels/tutorial-2.json"), 0);
    EXPECT_EQ(Battleground::Current().Level()->identifier, "Tutorial-2");
    EndGame();
}

TEST_F(LevelSelectionTest, QuickChangesEndWithOneMap) {
    LeaveTutorialAfter(1);
    SaveKeeper::Current().Save()->UnlockChapter("Vorn");
    SaveKeeper::Current().Save()->UnlockChapter("Time");
    SaveKeeper::Current().Save()->CompleteChapter("Vorn");
    Press("Continue");
    run->RunFrames(40);
    Object& menu = LevelSelectionManager::Instance()->Owner();
    for (const char* chapter : {"Vorn", "Time"})
        EXPECT_EQ(menu.Find("Chapters/Tabs")->Find(chapter)->Find("Flag")->IsActive(),
                  chapter == std::string("Vorn"))
            << chapter;
    for (const char* chapter : {"Vorn", "Time", "Vorn", "Tutorial", "Time"}) {
        menu.Find("Chapters")->Find("Tabs")->Find(chapter)->Get<QuibButton>()->Press();
        run->RunFrames(4);
    }
    run->RunFrames(60);
    std::string shown;
    for (const Object* map : menu.Find("Maps")->Children())
        if (map->IsActiveInTree()) shown += map->Name();
    EXPECT_EQ(shown, "Time");
    EXPECT_TRUE(Level("Time", "1").IsInteractable()) << "a chapter begins with its first level";
    EXPECT_FALSE(Level("Time", "2").IsInteractable());
    for (const auto& [key, chapter] :
         {std::pair(Key::PageUp, "Vorn"), {Key::PageUp, "Tutorial"}, {Key::PageDown, "Vorn"}}) {
        PressKey(key);
        run->RunFrames(30);
        EXPECT_EQ(LevelSelectionManager::Instance()->CurrentChapter()->identifier, chapter);
    }
    PressKey(Key::PageUp);
    run->RunFrames(30);
    PressKey(Key::PageDown);
    PressKey(Key::PageDown);
    run->RunFrames(40);
    EXPECT_EQ(LevelSelectionManager::Instance()->CurrentChapter()->identifier, "Time") << "each press counts";
    for (const char* chapter : {"Vorn", "Time"}) {
        menu.Find("Chapters")->Find("Tabs")->Find(chapter)->Get<QuibButton>()->Press();
        run->RunFrames(4);
    }
    run->RunFrames(40);
    EXPECT_EQ(LevelSelectionManager::Instance()->CurrentChapter()->identifier, "Time")
        << "he has changed his mind";
    EXPECT_TRUE(Level("Time", "1").IsInteractable());
    PressKey(Key::PageUp);
    EXPECT_FALSE(Level("Time", "1").IsInteractable())
        << "a hasty click would start a level of the old chapter";
    EndGame();
}

TEST_F(LevelSelectionTest, KeysGoOnWhereTheMouseWasAndNeverOntoAMapThatFadesAway) {
    LeaveTutorialAfter(1);
    SaveKeeper::Current().Save()->UnlockChapter("Vorn");
    Press("Continue");
    run->RunFrames(40);
    Object& tabs = *LevelSelectionManager::Instance()->Owner().Find("Chapters/Tabs");
    tabs.Find("Vorn")->Get<QuibButton>()->Press();
    run->RunFrames(40);
    PressKey(Key::Down);
    EXPECT_EQ(Selected(), "Vorn") << "the first press only shows where he is";
    PressKey(Key::Up);
    EXPECT_EQ(Selected(), "Tutorial");
    PressKey(Key::Right);
    run->RunFrames(40);
    EXPECT_EQ(Selected(), "Tutorial") << "its map isn't there yet";
    PressKey(Key::Right);
    EXPECT_EQ(Selected(), "Comic");

    PressKey(Key::Left);
    run->world.Part<Devices>().Set(MouseControl::Delta, {5, 0});
    run->RunFrames(2);
    tabs.Find("Vorn")->Get<QuibButton>()->Press();
    run->RunFrames(40);
    PressKey(Key::Down);
    EXPECT_EQ(Selected(), "Vorn") << "not the chapter that keys had selected before";
    EndGame();
}

/// On all maps, whatever the progress.
TEST_F(LevelSelectionTest, KeysLeadToAllThatLiesOnAMap) {
    LeaveTutorialAfter(1);
    GameSave& save = *SaveKeeper::Current().Save();
    const auto& chapters = Catalog::Current().Settings()->chapters;
    for (const auto& chapter : chapters)
        save.UnlockChapter(*chapter);
    for (size_t open = 1; open <= chapters.back()->levels.size(); ++open) {
        for (const auto& chapter : chapters)
            if (open <= chapter->levels.size())
                save.SetLevelState(*chapter->levels[open - 1], GameSave::LevelState::Unlocked);
        MenuManager::Instance()->Open(MenuId::LevelSelection, 0);
        run->RunFrames(2);
        auto& maps = *LevelSelectionManager::Instance();
        for (const auto& chapter : chapters) {
            maps.SetCurrentChapter(*chapter);
            run->RunFrames(1);
            UIChapterButton& tab = *maps.ButtonForChapter(chapter.Get());
            std::string all, reached;
            for (auto* button : tab.ChapterMap()->Owner().AllInChildren<UILevelMapButton>())
                if (button->IsInteractable()) all += button->Owner().Name() + " ";
            Selectable* last = &tab;
            while (Selectable* next = Beside(*last, MoveDirection::Right)) {
                reached += next->Owner().Name() + " ";
                EXPECT_EQ(Beside(*next, MoveDirection::Left), last) << chapter->identifier << " " << reached;
                last = next;
            }
            EXPECT_EQ(reached, all) << chapter->identifier << " with " << open;
            if (!all.starts_with("Comic")) continue;
            Selectable* comic = Beside(tab, MoveDirection::Right);
            EXPECT_EQ(Beside(*comic, MoveDirection::Up)->Owner().Name(), "1") << chapter->identifier;
            EXPECT_EQ(Beside(*Beside(*comic, MoveDirection::Up), MoveDirection::Down), comic);
        }
        MenuManager::Instance()->Close(MenuId::LevelSelection, 0);
    }
    EndGame();
}

TEST_F(LevelSelectionTest, APlaceInTheHouseCanOfferASingleLevel) {
    LeaveTutorialAfter(1);
    GameSave& save = *SaveKeeper::Current().Save();
    save.UnlockChapter("Vorn");
    const auto& chapters = Catalog::Current().Settings()->chapters;
    BattleLevel& level = *chapters.at(1)->levels.at(1);
    LevelSelectionManager::SetLockToLevel(&level);
    EXPECT_FALSE(LevelSelectionManager::LockToLevel()) << "he hasn't got that far";
    EXPECT_EQ(run->TakeErrors(),
              "LockToLevel: Cannot set 'Vorn-2', level or chapter not unlocked (or save not loaded)\n");
    save.SetLevelState(level, GameSave::LevelState::Unlocked);
    LevelSelectionManager::SetLockToLevel(&level);
    Press("Continue");
    run->RunFrames(40);
    PressKey(Key::Right);
    EXPECT_EQ(Selected(), "2");
    EXPECT_EQ(LevelSelectionManager::Instance()->CurrentChapter(), level.chapter);
    EXPECT_TRUE(Level("Vorn", "2").IsInteractable());
    EXPECT_FALSE(Level("Vorn", "1").IsInteractable());
    EXPECT_FALSE(LevelSelectionManager::Instance()->ButtonForChapter(chapters.at(0).Get())->IsInteractable());
    EndGame();
}

TEST_F(LevelSelectionTest, TheTrailEndsWhereThePlayerHasCome) {
    run.emplace(home, "scenes/bedroom.json");
    ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    const BattleChapter& tutorial = *Catalog::Current().Settings()->chapters[0];
    GameSave& save = *SaveKeeper::Current().Save();
    for (const int level : {0, 1, 2})
        save.SetLevelState(*tutorial.levels[size_t(level)], GameSave::LevelState::Unlocked);
    MenuManager::Instance()->Open(MenuId::LevelSelection, 0);
    run->RunFrames(2);
    const Object& map = *LevelSelectionManager::Instance()->Owner().Find("Maps")->Find("Tutorial");
    EXPECT_EQ(map.Find("Walked")->Get<UiImage>()->FillAmount(), UiRect::Of(*map.Find("3")).AnchorMin().x);
    for (const char* level : {"1", "2", "3", "4"})
        EXPECT_EQ(map.Find(level)->Find("Here")->IsActive(), level == std::string("3")) << level;
}

TEST_F(LevelSelectionTest, AWonChapterBearsAFlag) {
    run.emplace(home, "scenes/bedroom.json");
    ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    const auto& chapters = Catalog::Current().Settings()->chapters;
    SaveKeeper::Current().Save()->CompleteChapter(*chapters[0]);
    SaveKeeper::Current().Save()->UnlockChapter(*chapters[1]);
    MenuManager::Instance()->Open(MenuId::LevelSelection, 0);
    run->RunFrames(2);
    for (const int chapter : {0, 1})
        EXPECT_EQ(LevelSelectionManager::Instance()
                      ->ButtonForChapter(chapters[size_t(chapter)].Get())
                      ->Owner()
                      .Find("Flag")
                      ->IsActive(),
                  chapter == 0);
}

TEST_F(LevelSelectionTest, ATabCountsTheChestsAndSideQuestsOfItsChapter) {
    run.emplace(home, "scenes/bedroom.json");
    ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    const BattleChapter& vorn = *Catalog::Current().Settings()->chapters[1];
    GameSave& save = *SaveKeeper::Current().Save();
    save.OpenChest(*vorn.levels[1]);
    save.ClearObjective(*vorn.levels[2], vorn.levels[2]->objectives.at(0));
    MenuManager::Instance()->Open(MenuId::LevelSelection, 0);
    run->RunFrames(2);
    std::string seen;
    for (const Object* badge : LevelSelectionManager::Instance()->ButtonForChapter(&vorn)->Owner().Children())
        for (const Object* picture : badge->Children())
            if (picture->IsActive()) seen += badge->Name() + ": " + picture->Name() + ", ";
    EXPECT_EQ(seen, "Chest 1: Open, Chest 2: Closed, Goal 1: To do, Goal 2: Done, ");
}

TEST_F(LevelSelectionTest, ALockedTabSaysHowToUnlockIt) {
    run.emplace(home, "scenes/bedroom.json");
    ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    const auto& chapters = Catalog::Current().Settings()->chapters;
    GameSave& save = *SaveKeeper::Current().Save();
    save.CompleteChapter(*chapters[0]);
    MenuManager::Instance()->Open(MenuId::LevelSelection, 0);
    run->RunFrames(2);
    const LevelSelectionManager& map = *LevelSelectionManager::Instance();
    const Object& label = *map.Owner().Find("Refusals/Label");
    for (const auto& [chapter, reason] : {std::pair(0, ""),
                                          {1, "Something in the house is awake"},
                                          {2, "First the ones above"},
                                          {9, "First four stickers in a row"}}) {
        UIChapterButton& tab = *map.ButtonForChapter(chapters[size_t(chapter)].Get());
        tab.OnPointerClick({});
        EXPECT_EQ(label.IsActive(), chapter > 0) << chapter;
        if (chapter > 0) EXPECT_EQ(label.Find("Text")->Get<UiText>()->Text(), reason);
        run->RunFrames(200);
        EXPECT_FALSE(label.IsActive()) << "for a moment only";
    }
    EndGame();
}

TEST_F(LevelSelectionTest, ClosingTheMapInTheAtticReturnsToTheRoom) {
    run.emplace(home, "scenes/attic.json");
    ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    run->RunFrames(100);
    SaveKeeper::Current().Save()->UnlockChapter(*Catalog::Current().Settings()->chapters.front());
    auto& board = *run->world.scenes.FindFirst<AdventureLevelSelectionInteraction>();
    const Menu& map = *MenuManager::Instance()->GetMenu(MenuId::LevelSelection);
    AdventureCameraMovement& camera = *AdventureCameraMovement::Main();
    camera.SetCustomTarget(&board);
    run->RunFrames(100);
    const Camera& view = *camera.Get<CameraRig>()->Cam();
    const glm::vec2 middle = camera.Owner().transform.WorldPosition();
    EXPECT_EQ(middle, AdventureCameraMovement::ApplyLimits(middle, House::Main()->CameraLimits(), view.size,
                                                           view.Aspect()))
        << "nobody sees black edges on the way there";

    board.Start(board.Interact());
    run->RunFrames(200);
    ASSERT_TRUE(map.IsOpen());
    MenuManager::Instance()->Close(MenuId::LevelSelection, 0, false);
    EXPECT_TRUE(map.IsOpen()) << "until the screen is covered";
    float longestStep = 0;
    for (int frame = 0; frame < 300; ++frame) {
        const bool isOnTheWay = camera.OverrideTarget();
        const glm::vec2 before = camera.Owner().transform.WorldPosition();
        run->RunFrames(1);
        const glm::vec2 now = camera.Owner().transform.WorldPosition();
        if (isOnTheWay) longestStep = std::max(longestStep, glm::distance(before, now));
    }
    EXPECT_FALSE(map.IsOpen());
    EXPECT_FALSE(camera.OverrideTarget()) << "the camera follows him again";
    EXPECT_LT(longestStep, 0.3f) << "without a jump";
}

}  // namespace
}  // namespace quib
