/*
 * Compares the camera movement computed for one attacker at {1, 1}, attacking to the right, with
 * the destination, duration and zoom expected of it. Each case asks for a new movement, so the
 * order of the checks doesn't matter.
 */
#include "battle/grid/elements/AttackCamera.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/elements/MovingElement.h"
#include "input/camera/CameraMovement.h"
#include "input/camera/CameraMovementEffect.h"

namespace quib {
namespace {

using AttackCameraTest = BattleTest;

TEST_F(AttackCameraTest, TheCameraShowsTheEndOfAnAttack) {
    auto& attacker = Place<MovingElement>({1, 1});
    const AttackCameraSettings settings{.defaultPlayerZoom = 6, .maxZoomSize = 4, .maxDezoomSize = 9};
    auto move = [&](const CameraMovementEffect& effect, std::vector<glm::ivec2> path = {}) {
        return AttackCameraMovement(attacker, effect, path, {1, 0}, settings);
    };
    auto ground = [&](glm::ivec2 coords) {
        const glm::vec3 place = grid->WorldPointForCell(coords);
        return glm::vec2(place.x, place.z);
    };
    EXPECT_EQ(move({})->destination, ground({1, 1}));
    // With a path, the camera goes to the last cell of the path and not to the attacker's own.
    EXPECT_EQ(move({}, {{1, 1}, {1, 2}})->destination, ground({1, 2}));
    EXPECT_EQ(move({.cellRelativePosition = {0, 2}})->destination, ground({3, 1})) << "ahead is to the right";
    EXPECT_EQ(move({})->transitionTime, settings.othersTransitionTime);
    EXPECT_EQ(move({.customTransitionTime = true, .transitionTime = 3})->transitionTime, 3);

    EXPECT_EQ(move({})->endZoom, 6);
    EXPECT_EQ(move({.backToDefaultZoom = false})->endZoom, std::nullopt);
    EXPECT_EQ(move({.zoomVariation = 1})->endZoom, 5);
    // The variation is subtracted from the default zoom and the result is kept between 4 and 9: 6
    // - 5 = 1 becomes 4, and 6 + 5 = 11 becomes 9.
    EXPECT_EQ(move({.zoomVariation = 5})->endZoom, 4);
    EXPECT_EQ(move({.zoomVariation = -5})->endZoom, 9);
}

}  // namespace
}  // namespace quib
