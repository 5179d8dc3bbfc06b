/*
 * Tests small menu components that lead elsewhere: to a room, to the credits or to a web page. It
 * also tests two that switch parts on or off by scene or platform. Each case writes a little scene
 * file around the component, loads it and lets a frame pass before using it. What happened is then
 * read from the loaded scenes, the opened address or the states of the objects.
 */
#include "engine/animation/Timeline.h"
#include "engine/frame/Application.h"
#include "engine/ui/UiEvents.h"
#include "game/flow/FlowTest.h"
#include "game/flow/shell/RunningPlatform.h"
#include "spare/game/GOByPlatform.h"
#include "spare/menus/UILoadRoom.h"
#include "ui/buttons/QuibButton.h"

namespace quib {
namespace {

/// Spare controls that change the scene, and objects that only exist in some places.
class LeavingTest : public FlowTest {
protected:
    // Takes the JSON of the components alone and wraps it in an object named "Part". The file is
    // overwritten on each call, and the frame afterwards lets the new components start before they
    // are used.
    Object& Bring(const std::string& components) {
        Write("scenes/part.json", R"({"name": "Part", "components": [)" + components + "]}");
        world.scenes.Load("scenes/part.json");
        RunFrames(1);
        return *world.scenes.FindObject("Part");
    }
    static void Press(Object& object) { object.Get<QuibButton>()->Press(); }
};

TEST_F(LeavingTest, EachControlLeadsToItsPlace) {
    const struct {
        const char *components, *place;
        // Each control is set off differently: by a button press, by a pointer click or by playing
        // its timeline to the end. The expected place lists the loaded scenes in the form that
        // Scenes() returns.
        void (*use)(Object&);
    } cases[] = {
        {R"({"class": "QuibButton"}, {"class": "UILoadButton", "load": {"load": "Room", "room": "kitchen.json"}})",
         "global adventure kitchen", &Press},
        {R"({"class": "UILoadRoom", "room": "kitchen.json"})", "global adventure kitchen",
         [](Object& object) { object.Get<UILoadRoom>()->OnPointerClick({}); }},
        {R"({"class": "Timeline", "seconds": 0.2}, {"class": "UILoadAfterTimeline", "loadAfter": {"load": "Credits"}})",
         "global credits", [](Object& object) { object.Get<Timeline>()->Play(); }},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.components);
        StartGame();
        one.use(Bring(one.components));
        // Long enough for the timeline of 0.2 seconds and the scene change after it.
        RunSeconds(2);
        EXPECT_EQ(Scenes(), one.place);
        // The next round starts the game again, so the global scene is removed here and two frames
        // let that take effect.
        world.scenes.Unload("scenes/global.json");
        RunFrames(2);
    }
}

TEST_F(LeavingTest, AButtonShowsAWebPage) {
    // Stands in for the real browser: it collects the requested addresses, so a second request
    // would show up in the text too.
    struct Browser : Tracked {
        void Open(const std::string& address) { opened += address; }
        std::string opened;
    } browser;
    world.Part<Application>().OnWebPageRequested.Subscribe(&browser, &Browser::Open);
    Press(Bring(R"({"class": "QuibButton"}, {"class": "UIOpenURL", "url": "https://example.org"})"));
    EXPECT_EQ(browser.opened, "https://example.org");
}

TEST_F(LeavingTest, PartsAreThereOnlyWhereTheyBelong) {
    const std::string disabler =
        R"({"class": "ComponentDisablerByScene", "components": ["Part/Button"], "sceneName": "scenes/title.json"})";
    // Loads the part afresh and removes it again, so the answer depends on the scenes loaded at
    // that moment and not on an earlier state.
    const auto isEnabled = [&] {
        Write("scenes/part.json",
              R"({"name": "Part", "components": [)" + disabler +
                  R"(], "children": [{"name": "Button", "components": [{"class": "QuibButton"}]}]})");
        world.scenes.Load("scenes/part.json");
        RunFrames(1);
        const bool value = world.scenes.FindObject("Button")->Get<QuibButton>()->IsEnabled();
        world.scenes.Unload("scenes/part.json");
        RunFrames(2);
        return value;
    };
    EXPECT_TRUE(isEnabled());
    // The title scene is the one named in the disabler. With it loaded the same part must come up
    // with its button disabled.
    world.scenes.Load("scenes/title.json");
    RunFrames(1);
    EXPECT_FALSE(isEnabled());

    Write("scenes/box.json", R"({"name": "Box", "components": [{"class": "GOByPlatform",
        "pc": "Box/Keys", "mobile": "Box/Glass", "nswitch": "Box/Pad"}],
        "children": [{"name": "Keys"}, {"name": "Glass"}, {"name": "Pad"}]})");
    world.scenes.Load("scenes/box.json");
    RunFrames(1);
    Object& box = *world.scenes.FindObject("Box");
    // Xbox has no entry in the component, so the empty name matches none of the children and all
    // of them must be hidden.
    for (const auto& [platform, shown] : {std::pair(GamePlatform::Steam, "Keys"),
                                          {GamePlatform::iOS, "Glass"},
                                          {GamePlatform::Switch, "Pad"},
                                          {GamePlatform::Xbox, ""}}) {
        RunningPlatform::Current().Set(platform);
        // Changing the platform alone is not relied on here. Switching the component off and on
        // makes it choose again.
        box.Get<GOByPlatform>()->SetEnabled(false);
        box.Get<GOByPlatform>()->SetEnabled(true);
        for (const Object* child : box.Children())
            EXPECT_EQ(child->IsActive(), child->Name() == shown) << child->Name();
    }
}

}  // namespace
}  // namespace quib
