/*
 * Checks how the window's place is saved and restored around full screen, and how a system's name
 * becomes a platform. A fake window on two displays takes the place of the real one: the manager
 * reads and moves it, while the test changes its fields between frames. The saved place is text of
 * the form width x height @ x,y.
 */
#include "engine/data/Preferences.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/UiTest.h"
#include "game/flow/shell/FullscreenManager.h"
#include "game/flow/shell/RunningPlatform.h"
#include "game/flow/shell/WindowPlace.h"

namespace quib {

struct FakeWindow : Tracked, DesktopWindow {
    bool IsFullScreen() const override { return isFullScreen; }
    // In full screen the window covers the display, while the field keeps its windowed place.
    DesktopArea Area() const override { return isFullScreen ? WorkArea() : area; }
    void SetArea(const DesktopArea& value) override { area = value; }
    DesktopArea WorkArea() const override { return {{0, 0}, {1920, 1080}}; }
    DesktopArea WorkAreaAt(glm::ivec2 point) const override {
        // A second, smaller display begins to the right of the first, at x 1920, and ends at 3200.
        return point.x < 1920 ? WorkArea() : DesktopArea{{1920, 0}, {1280, 720}};
    }

    bool isFullScreen = false;
    DesktopArea area{{10, 20}, {800, 600}};
};

class ShellTest : public UiTest {
protected:
    /// Enters and leaves full screen with this saved window position.
    DesktopArea LeaveFullScreen(const std::string& saved) {
        world.Part<Desktop>().window = &window;
        Object& manager = Make<FullscreenManager>().Owner();
        window.isFullScreen = true;
        RunFrames(1);
        // Set after the manager has seen full screen and before it sees the window again, so this
        // text is what it restores from.
        world.Part<Preferences>().Set("WindowRect", saved);
        window.isFullScreen = false;
        RunFrames(1);
        // Otherwise the manager of this call would still follow the window in the next one.
        manager.DestroyNow();
        return window.area;
    }

    FakeWindow window;
};

TEST_F(ShellTest, LeavingFullScreenPutsTheWindowBackWhereThatIsPossible) {
    // Centred on the first display: (1920 - 1382) / 2 is 269 and (1080 - 864) / 2 is 108.
    const DesktopArea usual{{269, 108}, {1382, 864}};
    EXPECT_EQ(LeaveFullScreen(""), usual);
    EXPECT_EQ(LeaveFullScreen("1600x900@100,50"), (DesktopArea{{100, 50}, {1600, 900}}));
    EXPECT_EQ(LeaveFullScreen("1900x1000@100,100"), usual) << "it would end outside of the display";
    EXPECT_EQ(LeaveFullScreen("800x600@2000,50"), (DesktopArea{{2000, 50}, {800, 600}})) << "beside it";
    // On the second display 50 + 900 is more than its height of 720, whereas 50 + 600 fits.
    EXPECT_EQ(LeaveFullScreen("800x900@2000,50"), usual);
    EXPECT_EQ(LeaveFullScreen("0x900@1,1"), usual);
    EXPECT_EQ(LeaveFullScreen("99999999999x900@1,1"), usual);
    // Each number fits into an int, but corner plus width doesn't, so the check mustn't overflow.
    EXPECT_EQ(LeaveFullScreen("2147483647x900@2147483647,1"), usual);
}

TEST_F(ShellTest, TheWindowIsRememberedWhereverThePlayerPutsIt) {
    world.Part<Desktop>().window = &window;
    Make<FullscreenManager>();
    RunFrames(1);
    EXPECT_EQ(world.Part<Preferences>().Get("WindowRect"), "800x600@10,20");
    window.area.corner = {-30, 40};
    RunFrames(1);
    // The corner is moved to 0 where it was negative; the size stays.
    EXPECT_EQ(world.Part<Preferences>().Get("WindowRect"), "800x600@0,40");
    window.isFullScreen = true;
    RunFrames(1);
    EXPECT_EQ(world.Part<Preferences>().Get("WindowRect"), "800x600@0,40");
    EXPECT_TRUE(WindowPlace::WasFullScreen());
}

TEST_F(ShellTest, TheSystemTellsThePlatform) {
    // The first pair is spelled out because the bare braces after it take its type.
    for (const auto& [system, platform] : {std::pair("Linux", GamePlatform::Standalone),
                                           {"Windows", GamePlatform::Standalone},
                                           {"Android", GamePlatform::Android},
                                           {"iOS", GamePlatform::iOS},
                                           {"Xbox Series X|S", GamePlatform::Xbox}})
        EXPECT_EQ(RunningPlatform::Determine(system), platform) << system;
    EXPECT_EQ(TakeErrors(), "");
    EXPECT_EQ(RunningPlatform::Determine("Haiku"), GamePlatform::None);
    EXPECT_NE(TakeErrors().find("runtime platform is Haiku"), std::string::npos);
}

}  // namespace quib
