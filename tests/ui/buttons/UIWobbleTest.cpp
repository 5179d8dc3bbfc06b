/*
 * Clicks a wobbling object and hides it in mid-wobble, to check that it comes back at its exact
 * scale of 1.
 */
#include "ui/buttons/UIWobble.h"

#include "engine/ui/UiTest.h"

namespace quib {
namespace {

class UIWobbleTest : public UiTest {};

TEST_F(UIWobbleTest, ItKeepsItsShapeIfItsPageIsClosedMeanwhile) {
    Object& jar = Place<UIWobble>("jar", {640, 360}).Owner();
    // The second round would reveal a scale remembered from the middle of the first wobble.
    for (int i = 0; i < 2; ++i) {
        Click({640, 360});
        RunFrames(5);
        EXPECT_NE(jar.transform.LocalScale(), glm::vec3(1));
        jar.SetActive(false);
        jar.SetActive(true);
        EXPECT_EQ(jar.transform.LocalScale(), glm::vec3(1));
    }
}

}  // namespace
}  // namespace quib
