#include "battle/hud/windows/TutoWindow.h"

#include "battle/hud/windows/TutoWindowSwitcher.h"
#include "engine/data/Assets.h"
#include "engine/objects/Copy.h"
#include "input/InputTest.h"

namespace quib {
namespace {

class TutoWindowTest : public InputTest {
protected:
    Object& Find(const std::string& path) { return *lessons.Find(path); }
    /// The visible topics, with a "+" if the rest is dimmed.
    std::string Shown() {
        std::string shown;
        Object& page = *book->Find("Staples/Page");
        for (Object* topic : page.Children())
            if (topic->IsActiveInTree()) shown += topic->Name();
        return shown + (Find("Dim").IsActive() ? "+" : "");
    }

    Object& lessons = Copy(*Assets::Get<Object>("interface/lessons.json"));
    TutoWindow& window = *lessons.Get<TutoWindow>();
    Ref<Object> book = &Find("Edge/Safe/Beside field/Book");
};

TEST_F(TutoWindowTest, ShowsOneTopicAfterTheOther) {
    EXPECT_EQ(Shown(), "");
    window.ChangeTutoWindow("SoloAttack", true);
    EXPECT_EQ(Shown(), "SoloAttack+");
    window.ChangeTutoWindow("CameraZoom", false);
    EXPECT_EQ(Shown(), "CameraZoom");
    window.ChangeTutoWindow("currentTW", true);
    EXPECT_EQ(Shown(), "CameraZoom+");
    EXPECT_EQ(TakeErrors(), "Unknow tuto window : currentTW\n");
    window.ChangeTutoWindow("", true);
    RunSeconds(0.5);
    EXPECT_EQ(Shown(), "") << "it has left";
    window.ChangeTutoWindow("LaunchTurn", false);
    window.SetEnabled(false);
    EXPECT_EQ(Shown(), "");
}

TEST_F(TutoWindowTest, ItsPicturesTakeTurns) {
    window.ChangeTutoWindow("LaunchTurn", false);
    Object& topic = *book->Find("Staples/Page/LaunchTurn");
    auto shown = [&] {
        std::string names;
        for (Object* picture : topic.Children())
            if (picture->IsActive()) names += picture->Name();
        return names;
    };
    std::string seen;
    for (int second = 0; second < 4; ++second) {
        seen += shown() + " ";
        RunSeconds(1.01);
    }
    EXPECT_EQ(seen, "1 2 3 1 ");
    topic.SetActive(false);
    EXPECT_EQ(shown(), "123");
    topic.SetActive(true);
    EXPECT_EQ(shown(), "2") << "it goes on where it was";
}

}  // namespace
}  // namespace quib
