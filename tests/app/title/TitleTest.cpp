/*
 * Plays through the title loaded from the content folder: the tests press buttons, feed devices
 * and step frames, then check what is visible, selected, playing or loading. Open starts the title
 * in each test, and whatever the title has to find at its start, such as connected devices or
 * unseen news, is set before it. Button finds a visible button by its path and gives null for a
 * hidden one, so it serves both to press and to check presence. Saves, settings and menus are
 * reached through shared instances, so a test overwrites the save and watches the title follow.
 */
#include "core/ui/UiPlaces.h"
#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Application.h"
#include "engine/input/Devices.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiRect.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/DialogueReference.h"
#include "game/flow/GameManager.h"
#include "game/flow/LoadingScreen.h"
#include "game/flow/NewItemNotice.h"
#include "game/save/SaveKeeper.h"
#include "game/save/SettingsKeeper.h"
#include "presentation/audio/Sound.h"
#include "story/comics/ComicManager.h"
#include "ui/buttons/QuibButton.h"
#include "ui/loading/InputBlock.h"
#include "ui/main/MainMenuManager.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"

namespace quib {

/// The title as players see it.
class TitleTest : public EngineTest {
protected:
    // Loads the global scene before the start scene, because GameManager::Instance() is used right
    // after it. The errors are compared as a whole, so one more message than these two fails the
    // test at once.
    void Open() {
        world.assets.SetFolder("content");
        world.scenes.Load("scenes/global.json");
        RunFrames(5);
        EXPECT_EQ(TakeErrors(),
                  "Achievements: No service backends registered.\n"
                  "Analytics: No service backends registered.\n");
        GameManager::Instance()->LoadStartScene();
        // Leaves the load time to finish, since the tests look for objects of the title right
        // afterwards.
        RunSeconds(3);
    }
    // Splits the path at its first slash: "Menu/Buttons/Quit" looks for "Menu" in the scenes and
    // then for "Buttons/Quit" below it. A path needs that slash, for without one npos + 1 wraps to
    // 0 and the whole name is searched for below the object of the same name. A button under an
    // inactive parent counts as absent.
    QuibButton* Button(const std::string& path) {
        const size_t slash = path.find('/');
        Object* top = world.scenes.FindObject(path.substr(0, slash));
        Object* found = top ? top->Find(path.substr(slash + 1)) : nullptr;
        return found && found->IsActiveInTree() ? found->Get<QuibButton>() : nullptr;
    }
    // Joins the names in the order of this list, not in their order on the screen, so the expected
    // strings must follow it too.
    std::string Buttons() {
        std::string names;
        for (const char* name : {"Continue", "New game", "Levels", "Quit"})
            if (Button(std::string("Menu/Buttons/") + name))
                names += (names.empty() ? "" : ", ") + std::string(name);
        return names;
    }
};

TEST_F(TitleTest, ItsButtonsFitTheSavedGameAndTheGameMode) {
    Open();
    EXPECT_EQ(Buttons(), "New game, Quit");
    GameSave save;
    // One unlocked level is still the state of a beginner, so "Continue" has to stay away until a
    // second one is unlocked below.
    save.SetLevelState("Tutorial", "Tutorial-1", GameSave::LevelState::Unlocked);
    SaveKeeper::Current().Overwrite(save);
    EXPECT_EQ(Buttons(), "New game, Quit") << "there is nothing to go on with";
    save.SetLevelState("Tutorial", "Tutorial-2", GameSave::LevelState::Unlocked);
    SaveKeeper::Current().Overwrite(save);
    // No frame runs between the change of the save and this check, so the buttons have to be right
    // as soon as Overwrite returns.
    EXPECT_EQ(Buttons(), "Continue, Quit");
    // Keeps the settings and changes only the mode. The save is reset afterwards, so that "New
    // game" is expected again, now with "Levels" and without "Quit".
    Catalog::Current().Open(Catalog::Current().Settings(), GameMode::Exhibition);
    SaveKeeper::Current().Reset();
    EXPECT_EQ(Buttons(), "New game, Levels");
}

TEST_F(TitleTest, TheMorningHasItsOwnMusic) {
    Open();
    const Object& title = *world.scenes.FindObject("Title");
    // Asks for the clip that the child itself holds, so music from elsewhere can't make the check
    // pass.
    const auto sounds = [&](const char* time) {
        Sound& music = *title.Find(time)->Get<Sound>();
        return Sound::IsPlaying(music, music.sound.Get());
    };
    EXPECT_TRUE(sounds("By night"));
    EXPECT_FALSE(sounds("By day"));
    GameSave save;
    // This one dialogue, once played, is what turns night into day. Both sounds are checked before
    // and after, so two tracks at once would fail as well.
    save.MarkDialogAsPlayed({Assets::Get<DialogueProject>("dialogue/House.txt"), "Morning"});
    SaveKeeper::Current().Overwrite(save);
    RunSeconds(1);
    EXPECT_FALSE(sounds("By night"));
    EXPECT_TRUE(sounds("By day"));
}

TEST_F(TitleTest, AsksForTheControlsIfThereAreSeveral) {
    world.Part<Devices>().Connect(DeviceKind::Keyboard);
    world.Part<Devices>().Connect(DeviceKind::Mouse);
    world.Part<Devices>().Connect(DeviceKind::Gamepad);
    Open();
    Button("Menu/Buttons/New game")->Press();
    RunSeconds(0.5);
    EXPECT_EQ(MenuManager::Instance()->TopMenuId(), MenuId::InputTypeSelection);
    EXPECT_FALSE(Button("Controls/Panel/Touch")) << "there is no touch screen";
    ASSERT_TRUE(Button("Controls/Panel/Gamepad"));
    Button("Controls/Panel/Gamepad")->Press();
    // Read without running a frame: the press itself has to store the choice.
    EXPECT_EQ(SettingsKeeper::Current().UserSettings()->PreferredInputType(), InputType::Gamepad);
    auto& comics = *world.scenes.FindFirst<ComicManager>();
    ASSERT_TRUE(comics.CurrentComic());
    // Taps through the comic until none is current. The limit of 100 taps, 20 seconds in all,
    // keeps a comic that never ends from hanging the test.
    for (int taps = 0; taps < 100 && comics.CurrentComic(); ++taps) {
        comics.NextImg();
        RunSeconds(0.2);
    }
    EXPECT_TRUE(GameManager::Instance()->IsLoading());
}

TEST_F(TitleTest, OffersControlsThatWerePluggedInAfterItFirstAsked) {
    auto& devices = world.Part<Devices>();
    // Three kinds are enough for the question to be asked, while the gamepad is still missing from
    // it.
    for (DeviceKind kind : {DeviceKind::Keyboard, DeviceKind::Mouse, DeviceKind::Touchscreen})
        devices.Connect(kind);
    Open();
    Button("Menu/Buttons/New game")->Press();
    RunSeconds(0.5);
    EXPECT_FALSE(Button("Controls/Panel/Gamepad"));
    // The menu has to be closed first, so that the next press opens it anew and it can take the
    // new gamepad into account.
    MenuManager::Instance()->Close(MenuId::InputTypeSelection);
    devices.Connect(DeviceKind::Gamepad);
    RunSeconds(0.5);
    Button("Menu/Buttons/New game")->Press();
    RunSeconds(0.5);
    EXPECT_TRUE(Button("Controls/Panel/Gamepad"));
}

TEST_F(TitleTest, ASecondClickOnTheWayToItDoesNotQuit) {
    Open();
    PointerEvent click;
    // Taken while the title is still visible, as Button would give null otherwise. The same event
    // is used for all the clicks, so they fall on the same place.
    click.place = GetScreenRect(UiRect::Of(Button("Menu/Buttons/Quit")->Owner())).Center();
    auto& toTheTitle = Object::Create("To the title").Add<QuibButton>();
    toTheTitle.OnPointerClick(click);
    // The button only has to have received the first click; it is gone before the title is loaded
    // again.
    toTheTitle.Owner().Destroy();
    GameManager::Instance()->LoadStartScene();
    // One frame passes before the loop, so that the wait doesn't depend on IsLoading being true
    // right after the call. Stepping by single frames then stops close to the end of the load,
    // where the times below begin.
    RunFrames(1);
    while (GameManager::Instance()->IsLoading())
        RunFrames(1);
    // Looks the button up again at each call, because the title has been loaded anew since the
    // first click.
    const auto quits = [&] {
        Button("Menu/Buttons/Quit")->OnPointerClick(click);
        return world.Part<Application>().IsQuitting();
    };
    // The click 0.3 seconds after the load is ignored, and the one at 0.6 seconds counts, so the
    // pause has to end between the two.
    RunSeconds(0.3);
    EXPECT_FALSE(quits());
    RunSeconds(0.3);
    EXPECT_TRUE(quits());
}

/// Even if the mouse was moved before.
TEST_F(TitleTest, TheFirstPressBegins) {
    auto& devices = world.Part<Devices>();
    devices.Connect(DeviceKind::Keyboard);
    devices.Connect(DeviceKind::Mouse);
    Open();
    devices.Set(MouseControl::Delta, {9, 0});
    RunFrames(2);
    // A single Enter has to be enough, with two frames to react; nothing is selected by hand
    // before it.
    devices.Press(Key::Enter);
    RunFrames(2);
    EXPECT_TRUE(world.scenes.FindFirst<ComicManager>()->CurrentComic());
}

/// Never shows two scenes at once: the loading picture appears as a whole, and covers the old scene before
/// the new one shows.
TEST_F(TitleTest, ThePictureOfALoadIsNeverSeenThrough) {
    Open();
    Object& loading = MenuManager::Instance()->GetMenu(MenuId::Loading)->Owner();
    auto& screen = *loading.Get<LoadingScreen>();
    Object& content = *loading.Find("Content");
    auto left = [&] { return UiRect::Of(content).Bounds().min.x; };
    // Each fade takes a second, so a look after half a second finds the picture in the middle of
    // its way. It has to be opaque there: it moves in rather than becoming visible gradually.
    const LoadSettings slow{.fadeIn = 1, .fadeOut = 1, .animation = LoadAnimation::Battle};
    const float before = left();
    Ref(GameManager::Instance())->Start(screen.FadeIn(slow));
    RunSeconds(0.5);
    EXPECT_LT(left(), before) << "it is on its way";
    EXPECT_EQ(CanvasGroup::Over(content).alpha, 1);
    // Makes 1.1 seconds since the start, so the fade of one second is over when the covering
    // position is measured.
    RunSeconds(0.6);
    const float covering = left();
    Ref(GameManager::Instance())->Start(screen.FadeOut(slow));
    RunSeconds(0.5);
    EXPECT_GT(left(), covering) << "it goes on in the same direction";
    EXPECT_EQ(CanvasGroup::Over(content).alpha, 1);
}

TEST_F(TitleTest, WhileTheGameShowsSomethingNobodyPressesAnything) {
    Open();
    const MenuManager& menus = *MenuManager::Instance();
    {
        // Lasts until the closing brace. The menu is opened under the block and stays open, so the
        // last check shows that it becomes usable without being opened again.
        const InputBlock block;
        RunFrames(2);
        MenuManager::Instance()->Open(MenuId::Bingo);
        RunFrames(2);
        EXPECT_FALSE(menus.GetMenu(MenuId::Bingo)->Interactable());
    }
    RunFrames(2);
    EXPECT_TRUE(menus.GetMenu(MenuId::Bingo)->Interactable());
}

/// Found in a battle, announced wherever the player goes next.
TEST_F(TitleTest, NewMusicIsToldUntilSomebodyLooks) {
    // Set before Open, so that the title already finds the news when it starts.
    world.Part<NewItemNotice::News>().areUnseen = true;
    Open();
    auto isTold = [&] { return Button("Menu/Main menu")->Owner().Find("New")->IsActive(); };
    EXPECT_TRUE(isTold());
    MenuManager::Instance()->Open(MenuId::Main, 0);
    MenuManager::Instance()->Close(MenuId::Main, 0);
    EXPECT_FALSE(isTold());
    // Loads the title once more, to show that the news itself counts as seen and not just that the
    // old mark was switched off.
    GameManager::Instance()->LoadStartScene();
    RunSeconds(3);
    EXPECT_FALSE(isTold());
}

/// From the book, once the story is over.
TEST_F(TitleTest, TheCreditsCanBeSeenAgain) {
    Open();
    const std::string credits = "Menus/Main/Book/Paper/Bingo_Page/Middle/Again/Credits";
    // Used before and after the chapter is completed, so both checks take the same way to the
    // page. The menu is closed in between, and the page is thus opened with the new save.
    auto open = [&] {
        MenuManager::Instance()->Open(MenuId::Main, 0);
        MenuManager::Instance()
            ->GetMenu(MenuId::Main)
            ->Owner()
            .Get<MainMenuManager>()
            ->ChangePage("Bingo_Page");
        RunFrames(2);
    };
    open();
    EXPECT_FALSE(Button(credits));
    MenuManager::Instance()->Close(MenuId::Main, 0);
    GameSave save;
    save.CompleteChapter("Spy");
    SaveKeeper::Current().Overwrite(save);
    open();
    ASSERT_TRUE(Button(credits));
    // Starts from a tab, to prove that the credits can be reached with the stick and not only with
    // a pointer.
    world.Part<EventSystem>().Select(&Button("Menus/Main/Book/Tabs/Stickers")->Owner());
    auto& devices = world.Part<Devices>();
    devices.Set(GamepadControl::LeftStick, {-1, 0});
    RunFrames(1);
    // Back to the middle after one frame, so that the push stays a single step.
    devices.Set(GamepadControl::LeftStick, {0, 0});
    RunFrames(1);
    EXPECT_EQ(world.Part<EventSystem>().Selected(), &Button(credits)->Owner());
    Button(credits)->Press();
    RunSeconds(3);
    EXPECT_TRUE(world.scenes.Find("scenes/credits.json"));
    EXPECT_FALSE(MenuManager::Instance()->TopMenu());
}

TEST_F(TitleTest, SuggestsTheControlsInHand) {
    auto& devices = world.Part<Devices>();
    devices.Connect(DeviceKind::Keyboard);
    devices.Connect(DeviceKind::Mouse);
    devices.Connect(DeviceKind::Gamepad);
    Open();
    // All the devices are connected, and the gamepad is the last one used, which has to decide the
    // selection. The pad is released before the menu opens, or the held direction could move it.
    devices.Set(GamepadControl::Dpad, {0, 1});
    RunFrames(2);
    devices.Set(GamepadControl::Dpad, {0, 0});
    Button("Menu/Buttons/New game")->Press();
    RunSeconds(0.5);
    const Object* selected = world.Part<EventSystem>().Selected();
    ASSERT_TRUE(selected);
    EXPECT_EQ(selected->Path(), "Controls/Panel/Gamepad");
}

/// Players name it when they report an error.
TEST_F(TitleTest, TheVersionIsOnTheScreenInWindowsOfAnyShape) {
    Open();
    MenuManager::Instance()->Open(MenuId::Main);
    UiRect& version = UiRect::Of(*world.scenes.FindObject("Version"));
    for (const glm::ivec2 window : {glm::ivec2(1280, 720), {1280, 800}, {1024, 768}, {700, 400}}) {
        world.Part<Screen>().SetPixels(window);
        RunSeconds(1);
        // Strictly greater than 0: text that touches the left edge fails as well as text that is
        // cut off. The second before it lets the layout follow the new window.
        EXPECT_GT(GetScreenRect(version).min.x, 0) << window.x << " x " << window.y;
    }
}

}  // namespace quib
