/*
 * The camera goes farther out than the wished size of 7 only when a curtain gets in the way: with
 * one at height 0 or 20 the size stays 7, at height 4 it grows to about 8.3.
 */
#include "battle/flow/camera/FieldView.h"

#include "engine/EngineTest.h"

namespace quib {
namespace {

class FieldViewTest : public EngineTest {};

TEST_F(FieldViewTest, CurtainsOverAFigureKeepTheCameraFartherAway) {
    const FieldView::Lens lens{.grid = nullptr,
                               .aspect = 2,
                               .closest = 4,
                               .farthest = 20,
                               .nearEnough = 6,
                               .limits = [](const CameraView& view) { return view; }};
    auto zoomFor = [&](float height) {
        return FieldView().FindClearZoom({.place = {0, 0}, .size = 7}, {{{-1, height}, {2, 2}}}, lens);
    };
    EXPECT_EQ(zoomFor(0), 7);
    EXPECT_NEAR(zoomFor(4), 8.3f, 0.3f);
    EXPECT_EQ(zoomFor(20), 7) << "it is too far away";
}

}  // namespace
}  // namespace quib
