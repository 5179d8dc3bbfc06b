/*
 * Drives the workshop's cheat menu and its list of levels and saves inside the real game content,
 * and checks what each control does to the battle, the save, the settings or the menus. The main
 * fixture follows a link into a level and waits until a hero stands in it. Tests then reach
 * controls through Find and Press, which open the right menu before looking up a path. Whatever a
 * control starts may take several frames, so tests that change level or scene wait for the
 * outcome. A second, empty fixture covers starting from the title.
 */
#include "app/modes/LevelLink.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/buffs/StepsBuff.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/input/Devices.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Toggle.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/GameManager.h"
#include "game/platform/Achievements.h"
#include "game/platform/Platformer.h"
#include "game/save/SaveKeeper.h"
#include "ui/buttons/QuibButton.h"
#include "ui/frames/FPSManager.h"
#include "ui/menus/MenuManager.h"
#include "workshop/Workshop.h"
#include "workshop/cheats/CheatMenuManager.h"
#include "workshop/cheats/Dropdown.h"
#include "workshop/cheats/UICheatElement.h"
#include "workshop/saves/UISaveTemplateContinueButton.h"
#include "workshop/saves/UISaveTemplateContinueList.h"

namespace quib {
namespace {

/// A designer tries out a level with the workshop's tools.
class CheatsTest : public EngineTest {
protected:
    CheatsTest() {
        world.assets.SetFolder("content");
        world.Part<Workshop>();
        auto& link = Make<LevelLink>();
        link.level = "levels/vorn-1.json";
        link.Follow();
        WaitForLevel("vorn-1");
        // Emptying the errors here lets a test compare exactly those that its own steps cause.
        TakeErrors();  // there is no store in tests
    }

    // Runs at most 1000 frames, so a level that never comes fails the test instead of hanging it.
    // The name is compared because the previous level may still be the main battleground while the
    // next one loads.
    void WaitForLevel(const std::string& name) {
        auto isThere = [&] {
            const Battleground* battle = Battleground::Main();
            return battle && battle->Level() && battle->Level()->Name() == name && battle->MainPlayer() &&
                   !GameManager::Current().IsLoading();
        };
        for (int frame = 0; frame < 1000 && !isThere(); ++frame)
            RunFrames(1);
        ASSERT_TRUE(isThere()) << name;
    }

    // Opens the menu first and gives it two frames to settle. Any menu other than Cheat is looked
    // up under "Places". The path must exist, since the object is handed back as a reference.
    Object& Find(MenuId menu, const std::string& path) {
        MenuManager::Instance()->Open(menu, 0);
        RunFrames(2);
        Object* found = world.scenes.FindObject(menu == MenuId::Cheat ? "Cheats" : "Places")->Find(path);
        EXPECT_TRUE(found) << path;
        return *found;
    }
    // Goes through Find each time because a control may have closed the menu, as winning does.
    void Press(MenuId menu, const std::string& path) { Find(menu, path).Get<QuibButton>()->Press(); }

    int Hitpoints() { return Battleground::Current().MainPlayer()->Hitpoints()->Hitpoints(); }
    // Uses an ordinary attack instead of setting the hitpoints, so that immortality gets its
    // chance to step in.
    void Strike(int damage) { Battleground::Current().MainPlayer()->ReceiveAttack({.damage = damage}); }
};

TEST_F(CheatsTest, WinTheLevelAndGoBackToIt) {
    Press(MenuId::Cheat, "Panel/Battle/Win/Control");
    EXPECT_TRUE(Battleground::Current().IsLevelEnding());
    EXPECT_NE(MenuManager::Instance()->TopMenuId(), MenuId::Cheat);
    // The comparison is exact: winning reports an achievement, which finds no backend and logs
    // this one line, and any further error fails the test.
    EXPECT_EQ(TakeErrors(), "Achievements: No service backends registered.\n");
}

TEST_F(CheatsTest, HelpAndHarmTheHeroes) {
    const int full = Hitpoints();
    Strike(20);
    Press(MenuId::Cheat, "Panel/Battle/Heal/Control");
    EXPECT_EQ(Hitpoints(), full);
    Press(MenuId::Cheat, "Panel/Battle/Power/Control");
    EXPECT_EQ(Battleground::Current().MainPlayer()->GetBuff<StepsBuff>()->ExtraSteps(), 10);
    Press(MenuId::Cheat, "Panel/Battle/Lose/Control");
    EXPECT_TRUE(Battleground::Current().IsLevelEnding());
}

TEST_F(CheatsTest, FixTheRateOfFramesAndBeginTheGameAnew) {
    const FPSManager& governor = *FPSManager::Instance();
    auto& rate = *Find(MenuId::Cheat, "Panel/Frames/Rate/Control").Get<Dropdown>();
    const FPSManager::Mode before = governor.FPSMode();
    rate.OnSubmit();
    // Mode packs the rate and other flags into one value. The first check masks the rate out to
    // show that the other flags survived, the second looks at the rate alone.
    EXPECT_EQ(governor.FPSMode() & ~FPSManager::Mode::FPSMask, before & ~FPSManager::Mode::FPSMask);
    EXPECT_EQ(governor.FPSMode() & FPSManager::Mode::FPSMask, FPSManager::Mode::FPS999);
    Find(MenuId::Cheat, "Panel/Frames/Automatic/Control").Get<Toggle>()->SetOn(false);
    EXPECT_FALSE(HasAny(governor.FPSMode(), FPSManager::Mode::Automatic));

    // Gives the reset something to erase. The save is fetched again afterwards, since a reset may
    // put another object in its place.
    SaveKeeper::Current().Save()->UnlockChapter("Spy");
    Press(MenuId::Cheat, "Panel/Save/Reset/Control");
    EXPECT_FALSE(SaveKeeper::Current().Save()->IsChapterUnlocked("Spy"));
    Press(MenuId::Cheat, "Panel/Places/Title/Control");
    for (int frame = 0; frame < 1000 && !world.scenes.Find("scenes/title.json"); ++frame)
        RunFrames(1);
    EXPECT_TRUE(world.scenes.Find("scenes/title.json"));
}

TEST_F(CheatsTest, OpenWithTheirKeyInAnyMenu) {
    MenuManager::Instance()->Open(MenuId::Main, 0);
    world.Part<Devices>().Press(Key::F1);
    // The key press is handled during a frame, so the menu can't be expected before one has run.
    RunFrames(1);
    EXPECT_EQ(MenuManager::Instance()->TopMenuId(), MenuId::Cheat);
}

TEST_F(CheatsTest, JumpToAnyLevel) {
    const Object& grid = Find(MenuId::SaveTemplate, "Panel/Grid");
    RunFrames(1);
    std::vector<QuibButton*> places = grid.AllInChildren<QuibButton>();
    // An assertion, not an expectation, because the next line indexes the list. Indices 0 to 4 are
    // the tutorial, so 5 is vorn-1 and 8 is vorn-4.
    ASSERT_GT(places.size(), 50);
    places[8]->Press();  // the tutorial has five levels, so this is the fourth of the next chapter
    WaitForLevel("vorn-4");
}

TEST_F(CheatsTest, ImmortalHeroesLoseNothingAlsoInTheNextLevel) {
    const int before = Hitpoints();
    auto set = [&](bool value) {
        Find(MenuId::Cheat, "Panel/Battle/Immortal/Control").Get<Toggle>()->SetOn(value);
    };
    set(true);
    Strike(1000);
    EXPECT_EQ(Hitpoints(), before);

    GameManager::Current().LoadBattle(*Assets::Get<BattleLevel>("game/levels/vorn-2.json"));
    WaitForLevel("vorn-2");
    RunFrames(2);
    Strike(1000);
    // The number noted before belongs to the hero of the first level, so here it is enough that a
    // blow of 1000 doesn't kill.
    EXPECT_GT(Hitpoints(), 0);

    set(false);
    // Noted after the toggle is off, so the loss of exactly one point proves that attacks count
    // again.
    const int left = Hitpoints();
    Strike(1);
    EXPECT_EQ(Hitpoints(), left - 1);
}

TEST_F(CheatsTest, ShowOnlyTheEntriesOfTheChosenKindsWithoutGaps) {
    auto& manager = *Find(MenuId::Cheat, "Panel").Parent()->Get<CheatMenuManager>();
    // Find left the menu open. Closing it makes the next Find open it anew, with the changed
    // filter in force.
    MenuManager::Instance()->Close(MenuId::Cheat, 0);
    FromJson(manager, R"({"activeElements": 16})", "battle only");
    for (auto* entry : Find(MenuId::Cheat, "Panel").AllInChildren<UICheatElement>()) {
        const bool isForBattle = entry->Owner().Parent()->Name() == "Battle";
        // An entry that is filtered out stays in the tree: its first child is hidden and the
        // layout skips it, which is what closes the gap.
        EXPECT_EQ(entry->Owner().Children()[0]->IsActive(), isForBattle) << entry->Owner().Name();
        EXPECT_EQ(entry->IgnoresLayout(), !isForBattle) << entry->Owner().Name();
    }
}

TEST_F(CheatsTest, KeysComeToThePlacesBeforeTheControlsOfTheirLoop) {
    Object &close = Object::Create("close"), &menu = Object::Create("menu"), &place = Object::Create("place");
    for (Object* control : {&close, &place})
        control->Add<QuibButton>();
    place.Add<UISaveTemplateContinueButton>();
    // The loop is made before the list, which needs its address. It starts with close alone, at
    // index 0.
    auto& loop = menu.Add<UINavigationLoop>([&](UINavigationLoop& made) { made.SetItems({&close}); });
    auto& list = menu.Add<UISaveTemplateContinueList>([&](UISaveTemplateContinueList& made) {
        made.buttonTemplate = &place;
        made.container = &menu;
        made.addToLoop = &loop;
        made.presets.resize(2);
    });
    // Two presets make two buttons, inserted ahead of close, which moves from index 0 to 2.
    // Disabling the list must take them out again.
    EXPECT_EQ(loop.FindItemIndex(close), 2);
    list.SetEnabled(false);
    EXPECT_EQ(loop.FindItemIndex(close), 0);
}

TEST_F(CheatsTest, ResetAchievementsWhereAStoreAllowsIt) {
    struct Store : Tracked, AchievementsBackend {
        std::string Identifier() const override { return "Store"; }
        std::shared_ptr<PlatformTask> Load() override { return PlatformTask::Done(); }
        void Achieved(const std::string&) override {}
        void Achieved(const std::string&, int, int) override {}
        bool CanResetAchievements() const override { return true; }
        void ResetAchievements() override { ++resets; }
        int resets = 0;
    } store;
    const Object& button = Find(MenuId::Cheat, "Panel/Save/Achievements/Control");
    EXPECT_FALSE(button.IsActive());
    // The button is hidden while no backend can reset. Closing the menu lets Press open it again
    // with the store registered, and the button then has to be there.
    MenuManager::Instance()->Close(MenuId::Cheat, 0);
    Platformer::Current().RegisterBackend(store);
    Press(MenuId::Cheat, "Panel/Save/Achievements/Control");
    EXPECT_EQ(store.resets, 1);
}

TEST_F(CheatsTest, APreparedSavedGameTakesThePlaceOfThePlayers) {
    Find(MenuId::SaveTemplate, "Panel/Saves").Get<Dropdown>()->OnSubmit();
    EXPECT_TRUE(SaveKeeper::Current().Save()->IsChapterUnlocked("Spy"));
}

TEST_F(CheatsTest, UnlockAllKeepsItsTemplateAsItIs) {
    Press(MenuId::Cheat, "Panel/Save/Unlock/Control");
    GameSave& save = *SaveKeeper::Current().Save();
    EXPECT_TRUE(save.IsLevelCompleted(*Assets::Get<BattleLevel>("game/levels/spy-5.json")));
    // Marks the save in play. If that save were the template itself and not a copy, the flag would
    // still be there after the second press.
    save.SetAdventureFlag("played");
    Press(MenuId::Cheat, "Panel/Save/Unlock/Control");
    EXPECT_FALSE(SaveKeeper::Current().Save()->GetAdventureFlag("played"));
}

// Has no constructor of its own, because CheatsTest would already have entered a level.
class CheatsOnTitleTest : public EngineTest {};

TEST_F(CheatsOnTitleTest, OpenThereIfTheyAreWantedFromTheStart) {
    world.assets.SetFolder("content");
    // Asked for before any scene is loaded, so the request has to wait until the title can show
    // the menu.
    world.Part<Workshop>().OpenWhenPossible();
    world.scenes.Load("scenes/global.json");
    RunFrames(5);
    TakeErrors();  // there is no store in tests
    GameManager::Current().LoadStartScene();
    RunSeconds(3);
    EXPECT_EQ(MenuManager::Instance()->TopMenuId(), MenuId::Cheat);
}

}  // namespace
}  // namespace quib
