#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <sstream>

#include "app/WholeGameTest.h"
#include "app/screens/ReadableTexts.h"
#include "core/ui/UiPlaces.h"
#include "engine/drawing/Atlas.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Window.h"
#include "engine/input/Devices.h"
#include "engine/locales/Locales.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/SelectionRim.h"
#include "engine/ui/UiRect.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/SaveKeeper.h"
#include "story/comics/ComicManager.h"
#include "story/comics/ComicProcessor.h"
#include "ui/bingo/BingoManager.h"
#include "ui/levels/LevelSelectionManager.h"
#include "ui/levels/UIChapterButton.h"
#include "ui/main/MainMenuManager.h"
#include "ui/main/UIAskBeforeLeaving.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"
#include "ui/phone/UISmartphone.h"

namespace quib {
namespace {

struct Device {
    const char* name;
    glm::ivec2 pixels;
    float density, dotsPerInch;
    const char* language = "";  // checked on this device by default
};

/// All screens except battles, on several devices and in all languages. To look for yourself:
///
///     PICTURES=/tmp SCREENS="title options" DEVICES="small phone" build/app-tests
///     --gtest_filter='ScreensTest*'
class ScreensTest : public WholeGameTest {
protected:
    static bool IsWanted(const char* variable, const std::string& name, bool otherwise = true) {
        const char* wanted = std::getenv(variable);
        std::istringstream names(wanted ? wanted : "");
        for (std::string one; names >> one;)
            if (name.starts_with(one)) return true;
        return !wanted && otherwise;
    }

    void Hold(const Device& device) {
        auto& screen = run->world.Part<Screen>();
        screen.SetPixels(device.pixels);
        screen.SetDensity(device.density);
        screen.SetDotsPerInch(device.dotsPerInch);
        held = device.name;
    }
    void Speak(const Locale& language) { spoken = language.Code(); }

    static void HaveWonAll() {
        GameSave& save = *SaveKeeper::Current().Save();
        for (const auto& chapter : Catalog::Current().Settings()->chapters) {
            save.UnlockChapter(*chapter);
            save.CompleteChapter(*chapter);
            save.SetLevelStateForWholeChapter(*chapter, GameSave::LevelState::Completed);
        }
        for (const char* tape : {"ost_01", "ost_02", "ost_03", "ost_06", "ost_09", "ost_16"})
            save.CollectItem(tape);
    }

    /// Gives each chapter a different progress, so that the map shows every state.
    static void AreUnderWay(bool value) {
        GameSave& save = *SaveKeeper::Current().Save();
        const auto& chapters = Catalog::Current().Settings()->chapters;
        for (size_t i = 0; i + 1 < chapters.size(); ++i) {
            const auto& levels = chapters[i]->levels;
            const size_t latest = i % levels.size();
            using State = GameSave::LevelState;
            for (size_t level = latest; level < levels.size(); ++level) {
                const State underWay = level == latest ? State::Unlocked : State::None;
                save.SetLevelState(*levels[level], value ? underWay : State::Completed, true);
            }
        }
    }

    static Object& Root(Object& object) {
        Object* root = &object;
        while (root->Parent())
            root = root->Parent();
        return *root;
    }
    /// Where the readable texts are now: the topmost menu, or everything if none is open.
    std::vector<Object*> Read() const {
        const MenuManager* menus = MenuManager::Instance();
        Menu* top = menus ? menus->GetMenu(menus->TopMenuId()) : nullptr;
        if (top) return {&top->Owner()};
        std::vector<Object*> all;
        for (const Ref<Scene>& scene : run->world.scenes.Loaded())
            for (const IntrusivePtr<Object>& root : scene->Roots())
                if (root->IsActiveInTree()) all.push_back(root.Get());
        return all;
    }

    /// They take some frames if the driver is busy.
    void WaitForPictures() {
        window->SetDrawsOffscreen(true);
        for (int frame = 0; frame < 500; ++frame) {
            run->RunFrames(1);
            if (!run->world.Part<Atlas>().IsAwaitingPictures()) break;
        }
        run->RunFrames(1);
    }

    void Look(const std::string& name, int frames = 40) {
        if (!IsWanted("SCREENS", name)) return;
        window->SetDrawsOffscreen(false);
        run->RunFrames(frames);
        WaitForPictures();
        const char* pictures = std::getenv("PICTURES");
        if (pictures)
            window->SavePicture(std::string(pictures) + "/" + held + "-" + spoken + "-" + name + ".png");
        EXPECT_EQ(ReadableTexts(run->world).FindFaults(Read(), *window), "")
            << name << " on the " << held << " screen in " << spoken;
    }

    /// Each frame with all its lines.
    void LookAtFrames(ComicManager& comics, const std::string& name) {
        const auto frame = [&] {
            std::string shown = "end";
            if (!comics.CurrentComic()) return shown;
            for (const Object* one : comics.CurrentComic()->Owner().Children())
                if (one->IsActive() && one->Name().starts_with("frame")) shown = one->Name();
            return shown;
        };
        run->RunFrames(5);
        for (int press = 0; press < 60 && comics.CurrentComic(); ++press) {
            run->RunFrames(40);
            window->SetDrawsOffscreen(true);
            run->RunFrames(20);
            window->SavePicture(std::string(std::getenv("PICTURES")) + "/" + held + "-" + spoken + "-" +
                                name + "-" + frame() + ".png");
            window->SetDrawsOffscreen(false);
            comics.NextImg();
        }
    }

    void LookAtBook(const std::string& where, std::initializer_list<const char*> pages) {
        MenuManager::Instance()->Open(MenuId::Main);
        auto& book = *MenuManager::Instance()->GetMenu(MenuId::Main)->Get<MainMenuManager>();
        for (const char* page : pages) {
            book.ChangePage(page);
            Look(where + "-" + page);
        }
    }
    /// The controls in the topmost menu whose selection rim is missing or can't be seen.
    std::string WhoIsLost() {
        std::string lost;
        auto& events = run->world.Part<EventSystem>();
        const Rect whole{{0, 0}, run->world.Part<Screen>().Pixels()};
        WaitForPictures();
        for (auto* control : Read().front()->AllInChildren<Selectable>()) {
            const UiGraphic* picture = control->Graphic();
            if (!control->IsInteractable() || !picture || !picture->IsActiveAndEnabled()) continue;
            const Rect place = GetScreenRect(UiRect::Of(picture->Owner()));
            if (!whole.Contains(place.min) || !whole.Contains(place.Max())) continue;  // in a list
            events.Select(&control->Owner());
            run->RunFrames(1);
            WaitForPictures();
            // Selecting a chapter shows its map instead.
            if (events.Selected() != &control->Owner() || CanvasGroup::Over(control->Owner()).alpha < 1)
                continue;
            if (CountRimPixels(place) >= place.size.x + place.size.y) continue;
            lost += control->Owner().Path() + "\n";
            if (const char* pictures = std::getenv("PICTURES"))
                window->SavePicture(std::string(pictures) + "/lost-" + control->Owner().Name() + ".png");
        }
        return lost;
    }
    int CountRimPixels(const Rect& place) {
        const Pixels seen = window->TakePicture();
        const Color rim = run->world.Part<SelectionRim>().rings.back().color;
        const glm::ivec2 from = glm::max(place.min - 20.0f, glm::vec2(0)),
                         to = glm::min(place.Max() + 20.0f, glm::vec2(seen.size));
        int count = 0;
        for (int y = from.y; y < to.y; ++y)
            for (int x = from.x; x < to.x; ++x)
                count += glm::distance(ReadableTexts::ColorAt(seen, {x, y}), {rim.r, rim.g, rim.b}) < 0.08f;
        return count;
    }

    void LookAtHouseAndBattle() {
        const LoadSettings atOnce;
        GameManager::Current().LoadRoom(*Assets::Get<RoomAsset>("game/rooms/bedroom.json"), "start", nullptr,
                                        &atOnce);
        ASSERT_GT(WaitFor("scenes/bedroom.json"), 0);
        Look("house");
        if (UISmartphone* phone = UISmartphone::FindSmartphone())
            for (const auto set : {UISmartphone::MessageSetType::TasksAfterChapter1,
                                   UISmartphone::MessageSetType::BeforeChapter5})
                phone->ReceiveMessages(set);
        LookAtBook("house", {"Pause_Page"});
        CloseMenu(MenuId::Main);
        BingoManager::Instance()->Show();
        Look("stickers");
        CloseMenu(MenuId::Bingo);
        GameManager::Current().LoadBattle(*Catalog::Current().Settings()->chapters[1]->levels[1], &atOnce);
        ASSERT_GT(WaitFor("levels/vorn-2.json"), 0);
        Look("battle", 300);
        LookAtBook("battle", {"Pause_Page"});
        for (auto* question :
             MenuManager::Instance()->GetMenu(MenuId::Main)->Owner().AllInChildren<UIAskBeforeLeaving>())
            question->MayPress();
        Look("battle-leave");
        GameManager::Current().LoadStartScene();
        ASSERT_GT(WaitFor("scenes/title.json"), 0);
    }

    void CloseMenu(MenuId menu) {
        MenuManager::Instance()->Close(menu);
        run->RunFrames(30);
    }

    std::optional<Window> window;
    std::string held, spoken;
};

constexpr Device devices[] = {{"usual", {1280, 720}, 1, 0, "en"},
                              {"phone", {1688, 780}, 2, 326, "ja"},
                              {"small", {640, 360}, 1, 0},
                              {"narrow", {960, 720}, 1, 0},
                              {"wide", {1680, 720}, 1, 0}};

TEST_F(ScreensTest, AllTextsCanBeRead) {
    StartGame();
    ASSERT_GT(WaitFor("scenes/title.json"), 0);
    window.emplace(WindowOptions{.title = "", .isOffscreen = true});
    HaveWonAll();
    auto& locales = run->world.Part<Locales>();
    for (const Device& device : devices) {
        if (!IsWanted("DEVICES", device.name, *device.language)) continue;
        Hold(device);
        for (const Ref<Locale>& language : locales.Available()) {
            if (!IsWanted("LANGUAGES", language->Code(), language->Code() == device.language)) continue;
            locales.Select(*language);
            Speak(*language);
            Look("title");
            LookAtBook("title", {"Options_Page", "Controls_Page", "Bingo_Page", "Music_Page"});
            CloseMenu(MenuId::Main);
            MenuManager::Instance()->Open(MenuId::InputTypeSelection);
            Look("title-hands");
            CloseMenu(MenuId::InputTypeSelection);
            AreUnderWay(true);
            MenuManager::Instance()->Open(MenuId::LevelSelection);
            run->RunFrames(5);
            for (const auto& chapter : Catalog::Current().Settings()->chapters) {
                LevelSelectionManager::Instance()->SetCurrentChapter(*chapter);
                run->RunFrames(20);
                run->world.Part<Devices>().Set(GamepadControl::Dpad, {1, 0});
                run->RunFrames(2);
                run->world.Part<Devices>().Set(GamepadControl::Dpad, {0, 0});
                Look("map-" + chapter->identifier, 20);
            }
            CloseMenu(MenuId::LevelSelection);
            AreUnderWay(false);
            LookAtHouseAndBattle();
        }
    }
    window.reset();
    EndGame();
}

/// Takes minutes, and only saves pictures to look at.
TEST_F(ScreensTest, AllRoomsAndComicsCanBeSeen) {
    if (!std::getenv("PICTURES")) GTEST_SKIP();
    StartGame();
    ASSERT_GT(WaitFor("scenes/title.json"), 0);
    window.emplace(WindowOptions{.title = "", .isOffscreen = true});
    auto& comics = *run->world.scenes.FindFirst<ComicManager>();
    QuickReader::readsComics = false;
    const LoadSettings atOnce;
    for (const Device& device : devices) {
        if (!IsWanted("DEVICES", device.name, *device.language)) continue;
        Hold(device);
        for (const Ref<Locale>& language : run->world.Part<Locales>().Available()) {
            if (!IsWanted("LANGUAGES", language->Code(), language->Code() == device.language)) continue;
            run->world.Part<Locales>().Select(*language);
            Speak(*language);
            for (const char* name : {"beginning", "tutorial", "vorn", "time", "gear", "quandril", "hell",
                                     "slime", "ghost", "spy", "ending"}) {
                if (!IsWanted("SCREENS", std::string("comic-") + name)) continue;
                comics.Play(Assets::Get<Object>(std::string("comics/") + name + ".json"),
                            ComicPlayer::After::Closes);
                LookAtFrames(comics, std::string("comic-") + name);
            }
            for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
                if (!IsWanted("SCREENS", "room-" + room->Name())) continue;
                GameManager::Current().LoadRoom(*room, "", nullptr, &atOnce);
                ASSERT_GT(WaitFor("scenes/" + room->Name() + ".json"), 0);
                Look("room-" + room->Name(), 100);
            }
        }
    }
    QuickReader::readsComics = true;
    window.reset();
}

TEST_F(ScreensTest, TheSelectedControlStandsOut) {
    StartGame();
    ASSERT_GT(WaitFor("scenes/title.json"), 0);
    window.emplace(WindowOptions{.title = "", .isOffscreen = true});
    Hold(devices[0]);
    HaveWonAll();
    run->world.Part<Devices>().Set(GamepadControl::Dpad, {0, -1});
    run->RunFrames(60);
    EXPECT_EQ(WhoIsLost(), "") << "on the title";
    auto* menus = MenuManager::Instance();
    menus->Open(MenuId::Main);
    for (const char* page : {"Options_Page", "Controls_Page", "Bingo_Page", "Music_Page"}) {
        menus->GetMenu(MenuId::Main)->Get<MainMenuManager>()->ChangePage(page);
        run->RunFrames(40);
        EXPECT_EQ(WhoIsLost(), "") << page;
    }
    CloseMenu(MenuId::Main);
    for (const MenuId menu : {MenuId::LevelSelection, MenuId::InputTypeSelection}) {
        menus->Open(menu);
        run->RunFrames(100);  // until all controls have appeared
        EXPECT_EQ(WhoIsLost(), "") << int(menu);
        CloseMenu(menu);
    }
    window.reset();
    EndGame();
}

}  // namespace
}  // namespace quib
