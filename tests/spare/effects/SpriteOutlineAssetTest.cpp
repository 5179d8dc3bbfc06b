/*
 * Checks the outline asset: the field it makes from a sprite, with a margin around the picture,
 * and the threshold at which that field is cut for a given thickness.
 */
#include "spare/effects/SpriteOutlineAsset.h"

#include "engine/EngineTest.h"

namespace quib {
namespace {

using SpriteOutlineAssetTest = EngineTest;

TEST_F(SpriteOutlineAssetTest, MeasuresAPictureWithRoomAroundIt) {
    const std::unique_ptr<Sprite> square = Sprite::FromSvg("square", R"(
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 10" data-pivot="0 10">
            <rect width="10" height="10"/></svg>)");
    SpriteOutlineAsset outline;
    outline.CreateSDF(true);
    EXPECT_FALSE(outline.outlineSprite) << "there is nothing to measure yet";
    outline.sprite = square.get();
    // The field is 10 + 3 + 3 = 16 pixels wide. At either scale its size times sdfSpriteScale must
    // stay the same, or the outline would not fit its sprite.
    for (float scale : {1.0f, 0.5f}) {
        outline.CreateSDF(true, scale);
        const Picture& field = *outline.outlineSprite->Source();
        EXPECT_FLOAT_EQ(field.size.x * outline.sdfSpriteScale, 0.16f) << "three more pixels on each side";
        // The pivot was on the picture's left edge, which the margin moves three pixels in.
        EXPECT_FLOAT_EQ(field.pivot.x, 3 / 16.0f);
        const Pixels pixels = field.Draw({16, 16});
        EXPECT_EQ(pixels.data[0], 0u);
        EXPECT_EQ(pixels.data[8 * 16 + 8], 0xfefefefeu) << "deep inside";
    }
}

TEST_F(SpriteOutlineAssetTest, TheThresholdFollowsTheThickness) {
    struct {
        // With 3 on both sides the threshold is (3 - thickness) / 6, so 0 gives 0.5, and a
        // thickness of 6 is held at 0.
        float inside, outside, thickness, threshold;
    } cases[] = {{3, 3, 0, 0.5f},     {3, 3, 3, 0}, {3, 3, -3, 1},      {3, 3, 6, 0},
                 {3, 0, -1.5f, 0.5f}, {3, 0, 0, 1}, {0, 3, 1.5f, 0.5f}, {0, 3, -1, 0}};
    for (const auto& one : cases) {
        SpriteOutlineAsset outline;
        outline.insideDistance = one.inside;
        outline.outsideDistance = one.outside;
        EXPECT_FLOAT_EQ(outline.Threshold(one.thickness), one.threshold) << one.thickness;
    }
}

}  // namespace
}  // namespace quib
