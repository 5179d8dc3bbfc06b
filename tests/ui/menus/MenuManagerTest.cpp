/*
 * Drives a MenuManager through opening, closing and destroying menus, and checks the order of open
 * menus, their visibility, who takes input and what listeners hear. Menus are built from JSON by
 * the fixture, which also records each change of the topmost menu until TakeTops empties the
 * record. A fade duration of 0 makes a change complete at once, while the tests of fading let
 * simulated time pass between steps. Errors are collected as text and compared in the order in
 * which they were reported.
 */
#include "ui/menus/MenuManager.h"

#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "ui/menus/MenuTest.h"

namespace quib {
namespace {

using Ids = std::vector<MenuId>;

class MenuManagerTest : public MenuTest {
protected:
    // Lists the menus in the manager's own order, from the lowest to the topmost, so comparisons
    // also check the stacking.
    Ids OpenIds() const {
        Ids ids;
        for (const auto& menu : manager.OpenMenus())
            ids.push_back(menu->OwnId());
        return ids;
    }
};

TEST_F(MenuManagerTest, AMenuIsHiddenUntilItIsOpenedAndAgainWhenItHasFadedOut) {
    Menu& main = MakeMenu(MenuId::Main);
    EXPECT_FALSE(main.Owner().IsActive());

    manager.Open(MenuId::Main);
    EXPECT_TRUE(main.Owner().IsActive() && main.IsOpen() && main.Interactable());
    EXPECT_EQ(manager.TopMenuId(), MenuId::Main);
    // The default fade is still under way after 0.2 seconds and over after 0.4, so the alpha is
    // checked once in between and once at the end.
    RunSeconds(0.2);
    EXPECT_GT(main.Get<CanvasGroup>()->Alpha(), 0);
    EXPECT_LT(main.Get<CanvasGroup>()->Alpha(), 1);
    RunSeconds(0.2);
    EXPECT_EQ(main.Get<CanvasGroup>()->Alpha(), 1);

    manager.Close(MenuId::Main);
    // Closing takes effect for the manager at once, but the object stays active until the fade has
    // ended.
    EXPECT_EQ(manager.TopMenuId(), MenuId::None);
    EXPECT_TRUE(main.Owner().IsActive());
    RunSeconds(0.4);
    EXPECT_FALSE(main.Owner().IsActive());
    EXPECT_EQ(TakeTops(), (Ids{MenuId::Main, MenuId::None}));
}

TEST_F(MenuManagerTest, InputGoesToTheHighestMenuThatKeepsIt) {
    Menu& hud = MakeMenu(MenuId::InGameBattle);
    Menu& below = MakeMenu(MenuId::Dialogue, R"("hideIngameUI": false)");
    Menu& above = MakeMenu(MenuId::Comic, R"("hideIngameUI": false)");
    manager.Open(MenuId::Dialogue, 0);
    manager.Open(MenuId::Comic, 0);

    // Each row sets which of the two menus let input through and names the one that must get it.
    // With {false, true}, the upper one passes it on and the lower one keeps it; only with {true,
    // true} does it reach the in-game display.
    struct {
        bool belowLetsThrough, aboveLetsThrough;
        Menu* takesInput;
    } cases[] = {{false, false, &above}, {false, true, &below}, {true, true, &hud}, {true, false, &above}};
    for (const auto& [belowLetsThrough, aboveLetsThrough, takesInput] : cases) {
        below.SetInputPassthrough(belowLetsThrough);
        above.SetInputPassthrough(aboveLetsThrough);
        for (Menu* menu : {&hud, &below, &above})
            EXPECT_EQ(menu->Interactable(), menu == takesInput) << NameOf(menu->OwnId());
        // The manager captures input as long as some opened menu keeps it, so this is false only
        // in the row where the display gets it.
        EXPECT_EQ(manager.CaptureInput(), takesInput != &hud);
        EXPECT_TRUE(hud.IsOpen());
    }
}

TEST_F(MenuManagerTest, TheGamesOwnDisplaysGiveWayToMenusThatHideThem) {
    Menu& hud = MakeMenu(MenuId::InGameBattle);
    // An in-game menu shows itself without being opened, as long as no open menu hides it.
    EXPECT_TRUE(hud.Owner().IsActive() && hud.Interactable());
    MakeMenu(MenuId::Bingo);
    MakeMenu(MenuId::Main, R"("hideIngameUI": false)");

    manager.Open(MenuId::Main, 0);
    EXPECT_TRUE(hud.IsOpen());
    // Main leaves the display alone because its field is false. Bingo has the default, which hides
    // it, and CloseAll brings it back.
    manager.Open(MenuId::Bingo, 0);
    EXPECT_FALSE(hud.IsOpen());
    manager.CloseAll(0);
    EXPECT_TRUE(hud.Owner().IsActive() && hud.IsOpen() && hud.Interactable());

    manager.Open(MenuId::Bingo, 0);
    // A display that is created while a hiding menu is open must start hidden too, not only react
    // to later changes.
    Menu& late = MakeMenu(MenuId::InGameAdventure);
    EXPECT_FALSE(late.IsOpen());
    manager.Open(MenuId::InGameBattle);
    manager.Close(MenuId::InGameBattle);
    EXPECT_EQ(TakeErrors(),
              "Menu InGameBattle is an in-game menu and cannot be opened manually.\n"
              "Menu InGameBattle is an in-game menu and cannot be closed manually.\n");
}

TEST_F(MenuManagerTest, OverlaysStayAboveAllAndOpenWhenAllClose) {
    Menu& main = MakeMenu(MenuId::Main);
    Menu& bingo = MakeMenu(MenuId::Bingo);
    Menu& error = MakeMenu(MenuId::Error, R"("overlayPriority": 1)");
    MakeMenu(MenuId::Loading, R"("closable": false)");
    manager.Open(MenuId::Main);
    manager.Open(MenuId::Error);
    manager.Open(MenuId::Bingo);
    EXPECT_EQ(OpenIds(), (Ids{MenuId::Main, MenuId::Bingo, MenuId::Error}));
    // Bingo was opened last but went below the overlay, so the topmost menu didn't change and
    // there is no third notification.
    EXPECT_EQ(TakeTops(), (Ids{MenuId::Main, MenuId::Error}));
    EXPECT_EQ(main.MenuCanvas()->SortingOrder(), 100);
    EXPECT_EQ(bingo.MenuCanvas()->SortingOrder(), 101);
    // The overlay's sorting order lies far above those of the ordinary menus, which count up from
    // 100 by their position.
    EXPECT_EQ(error.MenuCanvas()->SortingOrder(), 1002);

    manager.Open(MenuId::Main);  // moves in front of its kind
    manager.Open(MenuId::Loading);
    // Loading is the newest but no overlay, so it stops below Error.
    EXPECT_EQ(OpenIds(), (Ids{MenuId::Bingo, MenuId::Main, MenuId::Loading, MenuId::Error}));
    manager.CloseAll(0, MenuId::Main);
    // Bingo alone is closed: Main is the exception passed in, Loading can't be closed and Error is
    // an overlay.
    EXPECT_EQ(OpenIds(), (Ids{MenuId::Main, MenuId::Loading, MenuId::Error}));
    manager.CloseAll(0, MenuId::Loading, true);
    // Main is no longer the exception and goes. Error stays even with the last argument set to
    // true. It was on top throughout, so nothing was notified.
    EXPECT_EQ(OpenIds(), (Ids{MenuId::Loading, MenuId::Error}));
    EXPECT_EQ(TakeTops(), Ids{});
}

/// Keeps the player from closing menus.
struct Guard : Tracked {
    // The answer false keeps the menu open when the close is not forced.
    bool Refuse(Menu&) { return false; }
};

TEST_F(MenuManagerTest, TheGameCanForceWhatMenusRefuse) {
    Guard guard;
    MakeMenu(MenuId::Main).OnOverrideMenuClose.Subscribe(&guard, &Guard::Refuse);
    MakeMenu(MenuId::Loading, R"("closable": false, "locking": true)");
    manager.Open(MenuId::Main, 0);
    // The last argument false makes this a request that the menu may refuse. Where it is left out,
    // as further below, the call is forced.
    manager.Close(MenuId::Main, 0, false);
    EXPECT_EQ(manager.TopMenuId(), MenuId::Main);

    manager.Open(MenuId::Loading, 0);
    manager.Close(MenuId::Loading, 0, false);
    // Loading is locking, so an unforced call can't put Main on top of it, and the order stays as
    // it was.
    manager.Open(MenuId::Main, 0, 0, false);
    EXPECT_EQ(OpenIds(), (Ids{MenuId::Main, MenuId::Loading}));
    EXPECT_EQ(TakeErrors(),
              "Cannot close Loading, menu not closable.\n"
              "Cannot open Main, Loading does not allow opening menus on top.\n");

    // The same three steps, now forced, succeed in spite of the guard, the lock and the menu that
    // isn't closable.
    manager.Open(MenuId::Main, 0);
    manager.Close(MenuId::Main, 0);
    manager.Close(MenuId::Loading, 0);
    EXPECT_EQ(OpenIds(), Ids{});
    manager.Open(MenuId::Comic);
    EXPECT_EQ(TakeErrors(), "No menu with ID Comic registered\n");
}

TEST_F(MenuManagerTest, AMenuThatStopsTimeStillFades) {
    Menu& main = MakeMenu(MenuId::Main, R"("pauseTime": true, "fadeIn": 0.1)");
    manager.Open(MenuId::Main);
    EXPECT_EQ(world.time.Scale(), 0);
    // The time scale is 0 here, so the fade of 0.1 seconds can only finish if it runs on unscaled
    // time.
    RunSeconds(0.14);
    EXPECT_EQ(main.Get<CanvasGroup>()->Alpha(), 1);
    manager.Close(MenuId::Main);
    // Time goes on as soon as the menu is closed, without waiting for its fade-out.
    EXPECT_EQ(world.time.Scale(), 1);
}

TEST_F(MenuManagerTest, AMenuOpenedAgainWhileItFadesStays) {
    Menu& loading = MakeMenu(MenuId::Loading);
    manager.Open(MenuId::Loading, 1, 1);
    manager.Close(MenuId::Loading, 0.2f);  // long before it has faded in
    RunSeconds(0.1);
    // Only half of the fade-out of 0.2 seconds has passed. Its end must not deactivate the menu
    // that has been opened again meanwhile.
    manager.Open(MenuId::Loading, 0.2f);
    RunSeconds(1);
    EXPECT_TRUE(loading.Owner().IsActive());
    EXPECT_EQ(loading.Get<CanvasGroup>()->Alpha(), 1);

    // The counterpart: here the close comes last, so the earlier, slower opening must not bring
    // the menu back.
    manager.Open(MenuId::Loading, 1, 1);
    manager.Close(MenuId::Loading, 0.2f);
    RunSeconds(3);
    EXPECT_FALSE(loading.Owner().IsActive());
}

TEST_F(MenuManagerTest, AFadingMenuLetsPressesThroughToTheOneBelow) {
    EventCounter upper, lower;
    // The button is a child of the menu, so whether it can be pressed depends on the menu above it
    // in the hierarchy.
    auto addButton = [](Menu& menu, EventCounter& heard) {
        Object& object = Object::Create("button", &menu.Owner());
        object.Add<UiImage>();
        object.Add<Button>().OnClick.Subscribe(&heard, &EventCounter::Nothing);
    };
    addButton(MakeMenu(MenuId::Main), lower);
    addButton(MakeMenu(MenuId::Bingo), upper);
    manager.Open(MenuId::Main, 0);
    manager.Open(MenuId::Bingo);
    Click({600, 300});  // the menu is still fading in
    EXPECT_EQ(upper.count, 1);
    manager.Close(MenuId::Bingo);
    // Two frames are far too few for the fade-out to end, so Bingo still covers the spot, yet the
    // press must go to Main.
    RunFrames(2);
    Click({600, 300});
    EXPECT_EQ(upper.count, 1);
    EXPECT_EQ(lower.count, 1);
}

TEST_F(MenuManagerTest, AMenuThatIsDestroyedLetsGoOfAll) {
    Menu& main = MakeMenu(MenuId::Main, R"("pauseTime": true)");
    manager.Open(MenuId::Main);
    // Drops the notification of the opening, so that the one caused by the destruction stands
    // alone below.
    TakeTops();
    // The menu is destroyed without being closed first. The manager must still give back the time
    // scale and the input, report that no menu is on top and forget the ID.
    main.Owner().Destroy();
    RunFrames(1);
    EXPECT_EQ(OpenIds(), Ids{});
    EXPECT_EQ(world.time.Scale(), 1);
    EXPECT_FALSE(manager.CaptureInput());
    EXPECT_EQ(TakeTops(), Ids{MenuId::None});
    EXPECT_EQ(manager.GetMenu(MenuId::Main), nullptr);
}

/// Opens or closes menus from within their events.
struct Meddler : Tracked {
    explicit Meddler(MenuId id) : id(id) {}
    void Open(Menu&) { MenuManager::Instance()->Open(id, 0); }
    void Close(Menu&) { MenuManager::Instance()->Close(id, 0); }
    void OpenOnce(Menu*) {
        // The flag is set before the call because opening raises the same event again, which would
        // otherwise lead back here without end.
        if (!std::exchange(isDone, true)) MenuManager::Instance()->Open(id, 0);
    }
    MenuId id;
    bool isDone = false;
};

TEST_F(MenuManagerTest, ListenersMayOpenAndCloseMenusThemselves) {
    Menu& main = MakeMenu(MenuId::Main);
    Menu& bingo = MakeMenu(MenuId::Bingo);
    MakeMenu(MenuId::Comic);
    Meddler openComic(MenuId::Comic), openMain(MenuId::Main), closeBingo(MenuId::Bingo);

    main.OnMenuOpen.Subscribe(&openComic, &Meddler::Open);
    manager.Open(MenuId::Main, 0);
    EXPECT_EQ(OpenIds(), (Ids{MenuId::Main, MenuId::Comic}));
    // Comic opens while Main is still being opened. Only the final state is notified, so Main is
    // never reported as the topmost.
    EXPECT_EQ(TakeTops(), Ids{MenuId::Comic});
    // Without this, the later openings of Main would open Comic as well.
    main.OnMenuOpen.Unsubscribe(&openComic, &Meddler::Open);

    manager.CloseAll(0);
    main.OnMenuClose.Subscribe(&openMain, &Meddler::Open);  // reopens the menu at once
    manager.Open(MenuId::Main, 0);
    TakeTops();
    manager.Close(MenuId::Main, 0);
    EXPECT_TRUE(main.IsOpen() && main.Owner().IsActive() && main.Interactable());
    EXPECT_EQ(OpenIds(), Ids{MenuId::Main});
    // Main was on top before the close and is again when the call returns, so listeners hear
    // nothing.
    EXPECT_EQ(TakeTops(), Ids{});

    bingo.OnMenuOpen.Subscribe(&closeBingo, &Meddler::Close);
    manager.Open(MenuId::Bingo, 0);
    // The mirror case: Bingo is closed by its own opening event, and the rest of the opening must
    // not activate it again.
    EXPECT_FALSE(bingo.IsOpen() || bingo.Owner().IsActive());
    EXPECT_EQ(OpenIds(), Ids{MenuId::Main});
}

TEST_F(MenuManagerTest, TheLastNotificationIsTrueForAllListeners) {
    MakeMenu(MenuId::Main);
    MakeMenu(MenuId::Bingo);
    TakeTops();
    Meddler openBingo(MenuId::Bingo);
    struct : Tracked {
        void Hear(Menu* menu) { id = menu->OwnId(); }
        MenuId id;
    } late;
    // This listener comes before the next one and opens Bingo while Main is being notified. If the
    // outer notification then went on with Main, the later listener would end with a menu that is
    // no longer on top.
    manager.OnTopMenuChanged.Subscribe(&openBingo, &Meddler::OpenOnce);
    manager.OnTopMenuChanged.Subscribe(&late, &decltype(late)::Hear);
    manager.Open(MenuId::Main, 0);
    EXPECT_EQ(TakeTops(), (Ids{MenuId::Main, MenuId::Bingo}));
    EXPECT_EQ(late.id, MenuId::Bingo);
}

TEST_F(MenuManagerTest, ASecondManagerIsDestroyed) {
    // The reference turns false once its object is gone, which happens in the next frame. The
    // first manager must remain the instance.
    Ref<MenuManager> second = &Make<MenuManager>();
    RunFrames(1);
    EXPECT_FALSE(second);
    EXPECT_EQ(MenuManager::Instance(), &manager);
}

}  // namespace
}  // namespace quib
