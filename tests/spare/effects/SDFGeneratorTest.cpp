/*
 * Checks the bytes of a distance field made from the alpha of a picture. Small rows pin down the
 * exact scale on both sides of an edge and the alpha limits. A finely sampled disc then compares
 * the field with the true distance in all directions, with and without refinement.
 */
#include "spare/effects/SDFGenerator.h"

#include <gtest/gtest.h>

#include <cmath>

namespace quib {
namespace {

using SDFGenerator::Generate;

/// The middle row of a picture whose rows are all the same.
std::vector<int> Row(const std::vector<int>& alphas, const SDFGenerator::SDFSettings& settings = {}) {
    const int width = int(alphas.size());
    Pixels pixels({width, 5});
    // Alpha is the top byte of a pixel. Five equal rows keep the one returned two away from the
    // top and bottom.
    for (int i = 0; i < 5 * width; ++i)
        pixels.data[size_t(i)] = uint32_t(alphas[size_t(i % width)]) << 24;
    const std::vector<uint8_t> field = Generate(pixels, settings);
    return {field.begin() + 2 * width, field.begin() + 3 * width};
}

TEST(SDFGeneratorTest, MeasuresBothSidesOfTheEdge) {
    const std::vector<int> edge = {255, 255, 255, 255, 128, 0, 0, 0, 0};
    // The edge is 127 and three pixels reach either end, so one pixel inside gives 127 + 127 / 3 =
    // 169.
    EXPECT_EQ(Row(edge), std::vector({254, 254, 212, 169, 127, 85, 42, 0, 0}));
    // With one side switched off the other has the full range, 255 / 3 = 85 a pixel.
    EXPECT_EQ(Row(edge, {.maxInside = 0}), std::vector({255, 255, 255, 255, 255, 170, 85, 0, 0}));
    EXPECT_EQ(Row(edge, {.maxOutside = 0}), std::vector({255, 255, 170, 85, 0, 0, 0, 0, 0}));
    // Two ranges of zero give an empty field and not a division by zero.
    EXPECT_EQ(Row(edge, {.maxInside = 0, .maxOutside = 0}), std::vector<int>(9));
}

TEST(SDFGeneratorTest, FaintPixelsCountAsEmpty) {
    const SDFGenerator::SDFSettings settings{.edgeMinAlpha = 0.2f, .edgeMaxAlpha = 0.8f};
    // 51 is 0.2 * 255 and 204 is 0.8 * 255: alphas at these limits become empty and full.
    EXPECT_EQ(Row({204, 204, 128, 51, 51}, settings), Row({255, 255, 128, 0, 0}));
}

TEST(SDFGeneratorTest, IsAccurateInAllDirections) {
    constexpr int size = 40, parts = 16;
    constexpr float radius = 12.3f, most = 6;
    const auto toEdge = [](float x, float y) { return radius - std::hypot(x - 19.6f, y - 20.2f); };
    Pixels disc({size, size});
    // Each pixel counts how many of its 16 x 16 sample points lie in the disc; the count then
    // becomes its alpha.
    for (int i = 0; i < size * size * parts * parts; ++i) {
        const int pixel = i / (parts * parts), part = i % (parts * parts);
        const float x = float(pixel % size) + (float(part % parts) + 0.5f) / parts;
        const float y = float(pixel / size) + (float(part / parts) + 0.5f) / parts;
        if (toEdge(x, y) > 0) ++disc.data[size_t(pixel)];
    }
    for (uint32_t& pixel : disc.data)
        pixel = (pixel * 255 / (parts * parts)) << 24;

    const auto meanError = [&](float refined) {
        const std::vector<uint8_t> field =
            Generate(disc, {.maxInside = most, .maxOutside = most, .postProcessDistance = refined});
        float sum = 0;
        int count = 0;
        for (int i = 0; i < size * size; ++i) {
            const float distance = toEdge(float(i % size) + 0.5f, float(i / size) + 0.5f);
            // Beyond this range the field is clamped and says nothing about distance.
            if (std::abs(distance) > most) continue;
            // Turns a byte back into pixels: 127 is the edge and 254 is 6 inside.
            sum += std::abs((float(field[size_t(i)]) - 127) / 127 * most - distance);
            ++count;
        }
        return sum / float(count);
    };
    EXPECT_LT(meanError(0), 0.03f);  // in pixels
    EXPECT_LT(meanError(most), 0.9f * meanError(0));
}

}  // namespace
}  // namespace quib
