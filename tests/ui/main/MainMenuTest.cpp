/*
 * Plays the main menu with simulated keys, sticks, fingers and time, and checks which page is
 * open, what is selected and what the game does in answer. All tests but one copy the game's own
 * input and menu files into the world, so they also check the content of those files; the other
 * builds a tiny book of two pages. Input goes into the devices and is acted on when frames run,
 * after which the tests read the pages, the selection or the settings.
 */
#include "ui/main/MainMenuManager.h"

#include "engine/FileTest.h"
#include "engine/data/Assets.h"
#include "engine/data/Preferences.h"
#include "engine/data/Record.h"
#include "engine/frame/Application.h"
#include "engine/input/Devices.h"
#include "engine/locales/Locales.h"
#include "engine/objects/Copy.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiTest.h"
#include "engine/ui/UiText.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/platform/Platformer.h"
#include "game/platform/Storage.h"
#include "game/save/SaveKeeper.h"
#include "game/save/SettingsKeeper.h"
#include "input/InputManager.h"
#include "input/haptics/Rumbler.h"
#include "options/Version.h"
#include "ui/buttons/QuibButton.h"
#include "ui/main/MainMenuManager.h"
#include "ui/main/UIAppVersion.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuButton.h"
#include "ui/phone/UISmartphone.h"
#include "ui/phone/UISmartphoneMessage.h"

namespace quib {
namespace {

/// The game's own menus, from their files.
class MainMenuTest : public UiTest {
protected:
    MainMenuTest() {
        world.assets.SetFolder("content");
        // The menus must be copied before the next lines, which look up the main menu through
        // their manager.
        Copy(*Assets::Get<Object>("global/input.json"));
        Copy(*Assets::Get<Object>("global/menus.json"));
        main = MenuManager::Instance()->GetMenu(MenuId::Main);
        world.Part<Application>().OnWebPageRequested.Subscribe(&browser, &Browser::Open);
    }

    // The control is already released when the frame runs, so the menu has to react to a press
    // that lies wholly between two frames.
    template <class AnyControl>
    void Press(AnyControl control) {
        devices.Press(control);
        devices.Release(control);
        RunFrames(1);
    }
    // The stick goes back to the middle for a frame of its own, so that the next Push() counts as
    // a new movement and not as the same one held on.
    void Push(glm::vec2 direction) {
        devices.Set(GamepadControl::LeftStick, direction);
        RunFrames(1);
        devices.Set(GamepadControl::LeftStick, {0, 0});
        RunFrames(1);
    }
    // Joins the names of all visible pages, so that two pages open at once, or none, fail a
    // comparison with a single name.
    std::string Page() const {
        std::string open;
        for (Object* page : main->Owner().Find("Book/Paper")->Children())
            if (page->IsActiveInTree()) open += page->Name();
        return open;
    }
    std::string Selected() const { return events.Selected() ? events.Selected()->Name() : ""; }

    Devices& devices = world.Part<Devices>();
    Ref<Menu> main;
    // Keeps the requested addresses, each followed by a space, so that a test can compare all of
    // them in one string.
    struct Browser : Tracked {
        void Open(const std::string& address) { opened += address + " "; }
        std::string opened;
    } browser;
};

TEST_F(MainMenuTest, TheMenuKeyOpensAndClosesItEvenWhenPressedFast) {
    // The menu is open after presses 0, 2 and 4 and closed after 1 and 3. An odd number of presses
    // leaves it open for the checks that follow.
    for (int i = 0; i < 5; ++i) {
        Press(Key::Escape);
        EXPECT_EQ(main->IsOpen(), i % 2 == 0);
    }
    RunSeconds(1);
    EXPECT_EQ(Page(), "Pause_Page");
    Press(Key::Backspace);
    EXPECT_FALSE(main->IsOpen());
}

TEST_F(MainMenuTest, TappingTheCrossTwiceDoesNotReopenTheMenu) {
    Copy(*Assets::Get<Object>("menus/open-main.json")).Get<QuibButton>()->Press();
    RunSeconds(1);
    ASSERT_TRUE(main->IsOpen());
    main->Owner().Find("Book/Close")->Get<QuibButton>()->Press();
    // The second tap comes 0.2 seconds after the first and lands on the button that opens the
    // menu. It must have no effect then, but has to work again half a second later.
    RunSeconds(0.2);
    auto& below = *MenuButton::MainMenu()->Get<QuibButton>();
    below.Press();
    EXPECT_FALSE(main->IsOpen());
    RunSeconds(0.5);
    below.Press();
    EXPECT_TRUE(main->IsOpen());
}

TEST_F(MainMenuTest, AGamepadReachesEverythingInIt) {
    Press(GamepadControl::Start);
    EXPECT_EQ(Selected(), "Resume");
    // The column is a ring: up from Resume leads to Quit, and down from Quit leads back to Resume.
    Push({0, 1});
    EXPECT_EQ(Selected(), "Quit") << "the selection stays in the column";
    Push({0, -1});
    EXPECT_EQ(Selected(), "Resume");
    // To the right of the column are the tabs. One step down from the Pause tab is the Options
    // tab, which South then presses.
    Push({1, 0});
    EXPECT_EQ(Selected(), "Pause");
    Push({0, -1});
    Press(GamepadControl::South);
    EXPECT_EQ(Page(), "Options_Page");
    Push({-1, 0});
    std::string way;
    // Notes six stops with five pushes between them, as the first stop is where the push to the
    // left ended. Four rows have a child called Slider, so the parent's name is needed to tell
    // them apart. The last stop equals the first, which shows that this column is a ring too.
    for (int i = 0; i < 6; ++i) {
        if (i > 0) Push({0, -1});
        way += events.Selected()->Parent()->Name() + "/" + Selected() + " ";
    }
    EXPECT_EQ(way, "Music/Slider Effects/Slider Soundtrack/Slider Rumble/Slider Choice/en Music/Slider ");
    Press(GamepadControl::East);
    EXPECT_FALSE(main->IsOpen());
}

TEST_F(MainMenuTest, WhicheverPageWasOpenTheGameGoesOnWithTheFirstPress) {
    // Each round leaves the menu one page further on than the round before, and the next round
    // checks that Resume is selected again. Round 0 has no page before it, so its message would
    // say -1.
    for (int pages = 0; pages < 5; ++pages) {
        Press(GamepadControl::Start);
        RunSeconds(0.3);
        EXPECT_EQ(Selected(), "Resume") << "after page " << pages - 1;
        for (int i = 0; i < pages; ++i)
            Press(GamepadControl::RightShoulder);
        Press(GamepadControl::East);
        RunSeconds(0.5);
    }
}

TEST_F(MainMenuTest, AfterAStickerTheGameGoesOnWithTheFirstPress) {
    Press(GamepadControl::Start);
    Press(GamepadControl::East);
    RunSeconds(0.5);
    Object::Create("Loading").Add<Menu>(
        [](Menu& menu) { FromJson(menu, R"({"menuId": "Loading", "overlayPriority": 1})", "loading"); });
    MenuManager& menus = *MenuManager::Instance();
    menus.Open(MenuId::Loading);  // blocks the player's input
    // The menu opens at the stickers and is closed again while Loading still blocks the input, so
    // this page comes and goes without the player. The next opening must nevertheless start at
    // Resume and not at what the sticker page left behind.
    main->Get<MainMenuManager>()->OpenAt("Bingo_Page");
    RunSeconds(1);
    menus.Close(MenuId::Main);
    menus.Close(MenuId::Loading);
    RunSeconds(1);
    Press(GamepadControl::Start);
    RunSeconds(0.3);
    EXPECT_EQ(Selected(), "Resume");
}

TEST_F(MainMenuTest, LeftLeadsFromTheTabOntoEachPageThatHasSomethingToUse) {
    Press(GamepadControl::Start);
    std::string reached;
    for (const char* page : {"Pause", "Options", "Music"}) {
        Object& tab = *main->Owner().Find(std::string("Book/Tabs/") + page);
        tab.Get<QuibButton>()->Press();
        RunSeconds(0.5);
        // Selecting the tab by hand makes the push to the left start there, whatever pressing the
        // tab has selected.
        events.Select(&tab);
        Push({-1, 0});
        reached += Selected() + " ";
        Push({1, 0});
        // A slider uses left and right to change its value, so on the options page the selection
        // may stay on the slider.
        EXPECT_TRUE(events.Selected()->Parent() == tab.Parent() || Selected() == "Slider") << "and back";
    }
    EXPECT_EQ(reached, "Resume Slider Player ") << "also where no tape was found yet";
}

TEST_F(MainMenuTest, ThePageOfControlsExplainsWhatIsInHand) {
    Press(Key::Escape);
    Press(Key::PageDown);
    Press(Key::PageDown);
    EXPECT_EQ(Page(), "Controls_Page");
    // Joins the names of all visible drawings, so that two of them shown together would fail. The
    // drawing follows the device that was used last: first the keys, then the stick, then a
    // finger.
    const auto explained = [&] {
        RunFrames(2);
        std::string names;
        for (const Object* drawing : main->Owner().Find("Book/Paper/Controls_Page/Bag/Device")->Children())
            if (drawing->IsActive()) names += drawing->Name();
        return names;
    };
    EXPECT_EQ(explained(), "Keyboard diagram");
    devices.Connect(DeviceKind::Gamepad);
    Push({0, 1});
    EXPECT_EQ(explained(), "Gamepad diagram");
    devices.FingerDown(0, {5, 5});
    devices.FingerUp(0, {5, 5});
    EXPECT_EQ(explained(), "Touch diagram");
}

class GamepadPageTest : public FileTest {};

TEST_F(GamepadPageTest, ComesAndGoesWithTheGamepad) {
    Write("book.json", R"([
        {"name": "Menus", "components": [{"class": "MenuManager", "globalMenus": ["Book"]}]},
        {"name": "Book", "components": [
            {"class": "Canvas"}, {"class": "Menu", "menuId": "Main"},
            {"class": "MainMenuManager", "pages": ["Book/Game", "Book/Gamepad"], "startPage": "Book/Game",
             "controllerPage": "Book/Gamepad", "controllerButton": "Book/Tab"}],
         "children": [{"name": "Game"}, {"name": "Gamepad"}, {"name": "Tab"}]}])");
    world.scenes.Load("book.json");
    RunFrames(1);
    MenuManager::Instance()->Open(MenuId::Main);
    const Object& book = *world.scenes.FindObject("Book");
    const auto shown = [&] {
        std::string names;
        for (const Object* part : book.Children())
            if (part->IsActive()) names += part->Name() + " ";
        return names;
    };
    EXPECT_EQ(shown(), "Game ");
    world.Part<Devices>().Connect(DeviceKind::Gamepad);
    RunFrames(1);
    // The gamepad's page must be the open one when the gamepad goes away. The book then has to
    // fall back to the start page and hide the tab as well, instead of showing a page that has no
    // tab.
    book.Get<MainMenuManager>()->ChangePage(1);
    EXPECT_EQ(shown(), "Gamepad Tab ");
    world.Part<Devices>().Disconnect(DeviceKind::Gamepad);
    RunFrames(1);
    EXPECT_EQ(shown(), "Game ");
    TakeErrors();  // no actions turn its pages
}

/// First shows who is typing, then the message.
TEST_F(MainMenuTest, ThePhoneScrollsToTheNewestMessage) {
    SaveKeeper::Current().Reset();
    auto& phone = *UISmartphone::FindSmartphone();
    for (const auto set :
         {UISmartphone::MessageSetType::TasksAfterChapter1, UISmartphone::MessageSetType::BeforeChapter5})
        phone.ReceiveMessages(set);
    Press(Key::Escape);
    const Object& messages = *phone.Owner().Find("Body/Screen/Messages");
    // In sight means between the lower and upper edge of the area around the messages, with one
    // unit of tolerance. The sides are not compared.
    const auto isInSight = [&](Object& part) {
        const Rect seen = UiRect::Of(*messages.Parent()).Bounds(), own = UiRect::Of(part).Bounds();
        return own.min.y > seen.min.y - 1 && own.Max().y < seen.Max().y + 1;
    };
    int typed = 0;
    // Counts the frames in a row in which the typing sign is visible, and looks at it once in each
    // spell, at the fifteenth frame, when the list has had time to scroll. A spell of 40 frames
    // counts once and one of 10 not at all. An active but fully transparent sign does not count as
    // typing.
    for (int framesTyping = 0, frame = 0; frame < 600; ++frame) {
        RunFrames(1);
        Object& typing = *messages.Find("Typing");
        const bool isTyping = typing.IsActive() && typing.Get<CanvasGroup>()->Alpha() > 0;
        framesTyping = isTyping ? framesTyping + 1 : 0;
        if (framesTyping == 15) {
            ++typed;
            EXPECT_TRUE(isInSight(typing)) << typed;
        }
    }
    // Without this check the test would pass even if nobody had ever been seen typing.
    EXPECT_GT(typed, 1);
    // This set was received last, so its last child is the newest message.
    Object& last = *messages.Find("BeforeChapter5")->Children().back();
    EXPECT_TRUE(last.IsActive() && isInSight(last));
    events.Select(&phone.Owner());
    devices.Set(GamepadControl::RightStick, {0, 1});
    RunSeconds(1);
    EXPECT_FALSE(isInSight(last)) << "earlier messages can be read again";
}

TEST_F(MainMenuTest, TheQuitButtonEndsTheGame) {
    Press(Key::Escape);
    RunSeconds(1);
    EXPECT_FALSE(world.Part<Application>().IsQuitting());
    main->Owner().Find("Book/Paper/Pause_Page")->Find("Buttons/Quit")->Get<QuibButton>()->Press();
    EXPECT_TRUE(world.Part<Application>().IsQuitting());
}

TEST_F(MainMenuTest, OnTheTitleThereIsNoGameToGoOnWith) {
    // A menu with the id Start is what makes this the title; the test does not open it itself. The
    // book then begins at Options, and neither the Pause page nor its tab may appear.
    Object::Create("title").Add<Menu>([](Menu& menu) { FromJson(menu, R"({"menuId": "Start"})", "title"); });
    Press(Key::Escape);
    std::string shown = Page();
    for (Key key : {Key::PageDown, Key::PageDown, Key::PageDown, Key::PageUp, Key::PageUp}) {
        Press(key);
        shown += " " + Page();
    }
    EXPECT_EQ(shown, "Options_Page Controls_Page Bingo_Page Music_Page Bingo_Page Controls_Page");
    EXPECT_FALSE(main->Owner().Find("Book/Tabs/Pause")->IsActive());
}

TEST_F(MainMenuTest, OnePressTurnsOnePageAlsoAfterAllMenusWereClosedAtOnce) {
    Press(Key::Escape);
    // This closes the menu by another way than the player's key. If the first opening still
    // listened for input afterwards, a single PageDown would turn two pages and end at Controls
    // instead of Options.
    MenuManager::Instance()->CloseAll(0, MenuId::None, true);
    Press(Key::Escape);
    devices.Connect(DeviceKind::Gamepad);
    Press(Key::PageDown);
    EXPECT_EQ(Page(), "Options_Page");

    Object::Create("above").Add<Menu>();  // its id is None
    // The main menu stays open below the new one, so its page can still be read, but it may no
    // longer turn.
    MenuManager::Instance()->Open(MenuId::None);
    Press(Key::PageDown);
    EXPECT_EQ(Page(), "Options_Page") << "another menu has the input";
}

TEST_F(MainMenuTest, ChangedSettingsAreSaved) {
    // The folder is set before anything is loaded, so that the settings are read from and written
    // to the temporary folder.
    world.Part<Preferences>().SetFolder(testing::TempDir());
    Platformer::Current().UseService<Storage>();
    // Loading is handed to the menu manager, which gets five frames for it before the settings are
    // looked at.
    MenuManager::Instance()->Start(SettingsKeeper::Current().Load());
    RunFrames(5);
    const GameUserSettings& settings = *SettingsKeeper::Current().UserSettings();
    EXPECT_EQ(settings.RumbleStrength(), 1);

    Press(GamepadControl::Start);
    Press(GamepadControl::RightShoulder);
    // The list has the same order as the rows on the page, since each push down moves to the next
    // slider. If the rows change places, so must these entries. One push to the left takes 0.1 off
    // a value.
    for (const auto value : {&GameUserSettings::MusicVolume, &GameUserSettings::EffectVolume,
                             &GameUserSettings::OSTVolume, &GameUserSettings::RumbleStrength}) {
        const float before = (settings.*value)();
        Push({-1, 0});
        EXPECT_NEAR((settings.*value)(), before - 0.1f, 0.001f) << events.Selected()->Path();
        Push({0, -1});
    }
    EXPECT_EQ(Rumbler::Current().strength, settings.RumbleStrength());
    // The last push down in the loop has led from the rumble slider to the languages. One step to
    // the right is Japanese, which South chooses.
    Push({1, 0});
    Press(GamepadControl::South);
    EXPECT_EQ(settings.Locale(), "ja");
    EXPECT_EQ(world.Part<Locales>().Selected()->Code(), "ja");
}

TEST_F(MainMenuTest, TheVersionSaysInWhichModeTheGameRuns) {
    // Each mode adds one letter after the version. The space before the letters stays even when
    // there are none, as in Retail. Flags joined with | have no order, so the order E, D, T is the
    // label's own.
    struct {
        GameMode mode;
        const char* text;
    } cases[] = {{GameMode::Retail, "1.2.3 (4) "},
                 {GameMode::Demo, "1.2.3 (4) D"},
                 {GameMode::Exhibition | GameMode::Demo | GameMode::Testing, "1.2.3 (4) EDT"}};
    Version::ProjectVersion() = {1, 2, 3, 4, "", ""};
    for (const auto& [mode, text] : cases) {
        // The mode has to be set before the label gets its component, because the text is compared
        // at once, without a frame in between.
        Catalog::Current().Open(nullptr, mode);
        auto& label = Place<UiText>("version", {0, 0});
        label.Owner().Add<UIAppVersion>();
        EXPECT_EQ(label.Text(), text);
    }
}

TEST_F(MainMenuTest, OnlyWebPagesAreOpened) {
    auto& application = world.Part<Application>();
    // The first address reaches the listener. The second must not, and leaves an error that
    // TakeErrors() returns below.
    application.OpenWebPage("https://example.org/");
    application.OpenWebPage("file:///bin/sh");
    EXPECT_EQ(browser.opened, "https://example.org/ ");
    EXPECT_EQ(TakeErrors(), "This is no web page: file:///bin/sh\n");
}

TEST_F(MainMenuTest, MessagesComeOneAfterTheOther) {
    SaveKeeper::Current().Reset();
    Press(Key::Escape);
    UISmartphone& phone = *UISmartphone::FindSmartphone();
    const auto count = [&] { return phone.Owner().AllInChildren<UISmartphoneMessage>().size(); };
    const size_t before = count();
    phone.ReceiveMessages(UISmartphone::MessageSetType::TasksAfterChapter1);
    size_t last = before, steps = 0;
    // The number of messages may grow by one at most in each frame. The comparison adds 1 to steps
    // for each frame in which it grew, and more than two such frames are required, so a phone that
    // shows nothing new fails too.
    for (int frame = 0; frame < 1500; ++frame) {
        RunFrames(1);
        const size_t now = count();
        EXPECT_LE(now, last + 1);
        steps += now > last;
        last = now;
    }
    EXPECT_GT(steps, 2u);
}

}  // namespace
}  // namespace quib
