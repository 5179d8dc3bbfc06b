#include "app/SceneTest.h"
#include "engine/input/Devices.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiRect.h"

namespace quib {
namespace {

class EasingsTest : public SceneTest {
protected:
    EasingsTest() : SceneTest("scenes/easings.json") {}
    Object& Find(const std::string& path) { return *world.scenes.FindObject("Menu")->Find(path); }
    void Press(const char* button) { Find(button).Get<Button>()->Press(); }
    float Height(const std::string& family) {
        return Find("Easings/" + family + "/Lanes/In/Dot").Get<UiRect>()->AnchoredPosition().y;
    }
};

TEST_F(EasingsTest, APauseStopsTheDotsAndNotTheMenu) {
    RunFrames(40);
    const float height = Height("Linear");
    EXPECT_GT(height, Height("Quadratic"));
    Press("Pause");
    auto& sign = *Find("Paused").Get<CanvasGroup>();
    RunFrames(20);
    EXPECT_EQ(Height("Linear"), height);
    EXPECT_GT(sign.Alpha(), 0.3f);
    Press("Pause");
    RunFrames(20);
    EXPECT_GT(Height("Linear"), height);
    EXPECT_EQ(sign.Alpha(), 0);
}

TEST_F(EasingsTest, TheSignAlsoDisappearsAfterAShortPause) {
    Press("Pause");
    RunFrames(5);
    Press("Pause");
    RunFrames(40);
    EXPECT_EQ(Find("Paused").Get<CanvasGroup>()->Alpha(), 0);
}

TEST_F(EasingsTest, TheBackButtonWorksWhilePaused) {
    Press("Pause");
    Press("Back");
    RunFrames(2);
    EXPECT_FALSE(world.scenes.Find("scenes/easings.json"));
    EXPECT_TRUE(world.scenes.Find("scenes/playground.json"));
    EXPECT_EQ(world.time.Scale(), 1);
}

TEST_F(EasingsTest, EscapeLeadsBack) {
    world.Part<Devices>().Press(Key::Escape);
    RunFrames(2);
    EXPECT_TRUE(world.scenes.Find("scenes/playground.json"));
}

TEST_F(EasingsTest, KeysReachTheBackButton) {
    auto& devices = world.Part<Devices>();
    for (Key key : {Key::Left, Key::Right, Key::Enter}) {  // the first key only selects a control
        devices.Press(key);
        RunFrames(2);
        devices.Release(key);
        RunFrames(2);
    }
    EXPECT_TRUE(world.scenes.Find("scenes/playground.json"));
}

}  // namespace
}  // namespace quib
