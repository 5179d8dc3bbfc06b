/*
 * Checks that a panel shows the one child view that matches the screen's shape and hides the
 * others. The views are matched by name, and some are added after the component to show that later
 * children are found too.
 */
#include "engine/drawing/Screen.h"
#include "engine/ui/UiTest.h"
#include "spare/game/OrientationSwitcher.h"

namespace quib {
namespace {

using OrientationSwitcherTest = UiTest;

TEST_F(OrientationSwitcherTest, APanelFollowsTheWayTheScreenIsHeld) {
    Object& panel = Object::Create("Panel");
    for (const char* name : {"Landscape", "Portrait"})
        Object::Create(name, &panel);
    panel.Add<Canvas>();
    panel.Add<OrientationSwitcher>();
    for (const char* name : {"LandscapeTablet", "PortraitTablet"})
        Object::Create(name, &panel);  // found when the screen next changes
    // Sides of 16:9 (1.78) select the plain views and 4:3 (1.33) the tablet ones.
    const std::pair<glm::ivec2, std::string> cases[] = {{{1920, 1080}, "Landscape"},
                                                        {{1080, 1920}, "Portrait"},
                                                        {{1024, 768}, "LandscapeTablet"},
                                                        {{768, 1024}, "PortraitTablet"}};
    for (const auto& [pixels, view] : cases) {
        world.Part<Screen>().SetPixels(pixels);
        // The switch happens in the frame after the change.
        RunFrames(1);
        for (Object* child : panel.Children())
            EXPECT_EQ(child->IsActive(), child->Name() == view) << child->Name();
    }
}

}  // namespace
}  // namespace quib
