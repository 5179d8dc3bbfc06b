#include <glm/geometric.hpp>

#include "battle/grid/elements/OutScreenTargets.h"
#include "battle/grid/elements/UIOutScreenDetectionRect.h"
#include "battle/hud/BattleInterfaceTest.h"
#include "battle/hud/markers/UIOutScreenIcon.h"
#include "core/ui/UiPlaces.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "ui/buttons/QuibButton.h"

namespace quib {
namespace {

using UIOutScreenIconTest = BattleInterfaceTest;

TEST_F(UIOutScreenIconTest, TheIconOfAnUnseenHeroPointsAtHim) {
    auto& camera = Make<Camera>("Camera");
    quib->outScreenIcon = UIOutScreenIconType::Quib;
    OutScreenTargets::Current().RegisterTarget(*quib);
    for (const glm::vec2 way : {glm::vec2(1, 0), {0, 1}, {-1, 0}, {0, -1}}) {
        SCOPED_TRACE(testing::Message() << way.x << ", " << way.y);
        camera.Owner().transform.SetWorldPosition(quib->Owner().transform.WorldPosition() -
                                                  glm::vec3(100.0f * way, 10));
        RunFrames(2);
        const auto* icon = Part("Unseen").GetInChildren<UIOutScreenIcon>();
        ASSERT_TRUE(icon);
        const Transform& arrow = icon->Owner().Find("Look/Arrow")->transform;
        const glm::vec3 ahead = arrow.ToWorld({1, 0, 0}) - arrow.WorldPosition();
        EXPECT_NEAR(glm::dot(glm::normalize(glm::vec2(ahead)), way), 1, 1e-4);
    }
    battle.Commander()->SetSelected(guest.Get());
    Part("Unseen").GetInChildren<UIOutScreenIcon>()->Get<QuibButton>()->Press();
    EXPECT_EQ(battle.Commander()->Selected(), quib.Get());
}

TEST_F(UIOutScreenIconTest, AHeroHiddenByAButtonHasAnIconAtItsEdge) {
    auto& camera = Make<Camera>("Camera");
    const Rect button = GetScreenRect(UiRect::Of(Part("End turn")));
    const float pixels = world.Part<Screen>().Pixels().y / camera.VisibleHeight();
    const glm::vec2 below(button.Center().x, button.min.y - 0.1f * pixels);
    const glm::vec2 away = (glm::vec2(world.Part<Screen>().Pixels()) / 2.0f - below) / pixels;
    quib->outScreenIcon = UIOutScreenIconType::Quib;
    OutScreenTargets::Current().RegisterTarget(*quib);
    auto icons = [&] {
        camera.Owner().transform.SetWorldPosition(quib->Owner().transform.WorldPosition() +
                                                  glm::vec3(away, -10));
        RunFrames(2);
        return Part("Unseen").AllInChildren<UIOutScreenIcon>().size();
    };
    EXPECT_EQ(icons(), 0u) << "his feet are free";
    quib->Owner().Add<UIOutScreenDetectionRect>(
        [](UIOutScreenDetectionRect& seen) { seen.body = {{-0.25f, 0}, {0.5f, 1}}; });
    EXPECT_EQ(icons(), 1u);
}

}  // namespace
}  // namespace quib
