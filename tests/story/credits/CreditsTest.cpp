/*
 * Plays the credits with the real scenes and checks when cards appear, how keys and fingers hurry
 * or skip them, and that the title scene follows the comic at the end. The fixture loads the
 * global scene, starts a game and lets the credits run for 3 seconds, so the waits in the tests
 * count from there. ReadComic taps through the comic, which has to be over before the title scene
 * is expected.
 */
#include <unistd.h>

#include <filesystem>

#include "core/ui/UiPlaces.h"
#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/data/Preferences.h"
#include "engine/input/Devices.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/UiRect.h"
#include "game/flow/GameManager.h"
#include "game/flow/GameStarter.h"
#include "story/comics/ComicManager.h"
#include "story/credits/CreditsManager.h"

namespace quib {
namespace {

/// The game without battles and the house.
class CreditsTest : public EngineTest {
protected:
    CreditsTest() {
        // The process number keeps test processes that run at the same time out of each other's
        // preferences.
        home = testing::TempDir() + "credits" + std::to_string(getpid());
        world.Part<Preferences>().SetFolder(home);
        world.assets.SetFolder("content");
        world.scenes.Load("scenes/global.json");
        RunFrames(50);
        GameStarter::StartGame();
        // NeedToKnowWhereToGo compares the whole error text, so the errors of the start have to be
        // taken out here.
        TakeErrors();  // there is no store in tests
        GameLoadReference title;
        title.load = GameLoadReference::LoadType::Start;
        CreditsManager::Play(title);
        RunSeconds(3);
    }
    ~CreditsTest() override { std::filesystem::remove_all(home); }

    bool IsShown(const char* scene) {
        return world.scenes.Find(scene) && !GameManager::Current().IsLoading();
    }
    bool IsSeen(const char* part) { return world.scenes.FindObject("Credits")->Find(part)->IsActiveInTree(); }
    void ReadComic() {
        auto& comics = *world.scenes.FindFirst<ComicManager>();
        EXPECT_TRUE(comics.CurrentComic()) << "the last one comes after them";
        // At most 50 taps, which take 10 seconds, so a comic that doesn't end can't hang the test.
        for (int taps = 0; taps < 50 && comics.CurrentComic(); ++taps) {
            comics.NextImg();
            RunSeconds(0.2);
        }
        RunSeconds(3);
    }
    std::string home;
};

TEST_F(CreditsTest, NameEverybodyAndGoOnWhereTheyWereToldTo) {
    EXPECT_TRUE(IsShown("scenes/credits.json"));
    EXPECT_TRUE(IsSeen("Cards/01"));
    // With the 3 seconds of the fixture, card 22 is checked after 60.5 seconds and the comic after
    // 67.
    RunSeconds(57.5);
    EXPECT_TRUE(IsSeen("Cards/22"));
    RunSeconds(6.5);
    ReadComic();
    EXPECT_TRUE(IsShown("scenes/title.json"));
}

TEST_F(CreditsTest, RunFasterAsLongAsAKeyIsHeld) {
    world.Part<Devices>().Press(Key::Space);
    int frames = 0;
    for (; !IsSeen("Cards/08") && frames < 1000; ++frames)
        RunFrames(1);
    // Counts from the press of the key, without the 3 seconds that the fixture has played before.
    EXPECT_LT(frames * frameSeconds, 15) << "it would take 18";
    world.Part<Devices>().Release(Key::Space);
    RunSeconds(2);
    EXPECT_TRUE(IsSeen("Cards/08")) << "there is time to read it";
}

TEST_F(CreditsTest, CanBeSkippedByHolding) {
    auto& devices = world.Part<Devices>();
    EXPECT_FALSE(IsSeen("Skip"));
    devices.Press(Key::LeftCtrl);
    RunFrames(1);
    devices.Release(Key::LeftCtrl);
    RunFrames(1);
    EXPECT_TRUE(IsSeen("Skip")) << "a press shows how";
    RunSeconds(4);
    EXPECT_FALSE(IsSeen("Skip"));
    devices.Press(Key::LeftCtrl);
    RunFrames(1);
    devices.Release(Key::LeftCtrl);
    RunFrames(1);
    // The short press before only brings the button back. This one is held for 1.2 seconds, which
    // skips the credits.
    devices.Press(Key::LeftCtrl);
    RunSeconds(1.2);
    devices.Release(Key::LeftCtrl);
    ReadComic();
    EXPECT_TRUE(IsShown("scenes/title.json"));
}

TEST_F(CreditsTest, CanBeSkippedWithAFingerOnTheButtonThatAppears) {
    auto& devices = world.Part<Devices>();
    devices.Press(Key::LeftCtrl);
    devices.Release(Key::LeftCtrl);
    RunSeconds(0.6);
    const glm::vec2 place =
        GetScreenRect(UiRect::Of(*world.scenes.FindObject("Credits")->Find("Skip"))).Center();
    devices.FingerDown(0, place);
    RunSeconds(1.2);
    devices.FingerUp(0, place);
    ReadComic();
    EXPECT_TRUE(IsShown("scenes/title.json"));
}

TEST_F(CreditsTest, AreNotSkippedBehindTheMenu) {
    auto& devices = world.Part<Devices>();
    const auto press = [&](Key key, double seconds) {
        devices.Press(key);
        RunSeconds(seconds);
        devices.Release(key);
        RunSeconds(0.5);
    };
    // The first press shows the button and Escape opens the menu. Holding the key for 1.5 seconds
    // behind it does nothing, although 1.2 are enough without a menu.
    press(Key::LeftCtrl, 0.1);
    press(Key::Escape, 0.1);
    press(Key::LeftCtrl, 1.5);
    EXPECT_FALSE(world.scenes.FindFirst<ComicManager>()->CurrentComic());
    press(Key::Escape, 0.1);
    press(Key::LeftCtrl, 0.1);
    press(Key::LeftCtrl, 1.5);
    ReadComic();
    EXPECT_TRUE(IsShown("scenes/title.json"));
}

TEST_F(CreditsTest, NeedToKnowWhereToGo) {
    CreditsManager::Play({});
    EXPECT_EQ(TakeErrors(), "CreditsManager.Play: returnTo is not set\n");
}

}  // namespace
}  // namespace quib
