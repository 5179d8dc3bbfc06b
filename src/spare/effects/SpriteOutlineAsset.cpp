/*
 * Renders a sprite at a fixed resolution, measures the distances from its edge and keeps them as a
 * second sprite. CreateSDF also records the measured ranges, which Threshold needs to turn a
 * thickness into a shader value, so it has to run first.
 */
#include "spare/effects/SpriteOutlineAsset.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(SpriteOutlineAsset)

namespace {

/// The distances as shades of white.
class DistancePicture : public Picture {
public:
    explicit DistancePicture(Pixels pixels) : pixels(std::move(pixels)) {}

    Pixels Draw(glm::ivec2 drawnSize) const override {
        Pixels drawn(drawnSize);
        for (int y = 0; y < drawnSize.y; ++y)
            for (int x = 0; x < drawnSize.x; ++x) {
                // Takes one source pixel without blending. Multiplying first keeps the integer
                // division exact enough: from 10 to 5 pixels, x = 3 reads 6.
                const glm::ivec2 from = glm::ivec2(x, y) * pixels.size / drawnSize;
                drawn.data[size_t(y * drawnSize.x + x)] =
                    pixels.data[size_t(from.y * pixels.size.x + from.x)];
            }
        return drawn;
    }

private:
    Pixels pixels;
};

Pixels WithMargin(const Pixels& pixels, int margin) {
    Pixels padded(pixels.size + 2 * margin);
    for (int y = 0; y < pixels.size.y; ++y)
        std::copy_n(pixels.data.begin() + y * pixels.size.x, pixels.size.x,
                    padded.data.begin() + (y + margin) * padded.size.x + margin);
    return padded;
}

}  // namespace

void SpriteOutlineAsset::CreateSDF(bool pad, float scale, const SDFGenerator::SDFSettings& settings) {
    if (!sprite) return;
    const Picture& source = *sprite->Source();
    const glm::ivec2 size = glm::ceil(source.size * pixelsPerUnit);
    // Rounded up, so that a distance of 2.5 gets 3 pixels on each side.
    const int margin = pad ? int(std::ceil(settings.maxOutside)) : 0;
    Pixels pixels = WithMargin(source.Draw(size), margin);
    const std::vector<uint8_t> distances = SDFGenerator::Generate(pixels, settings);
    std::ranges::transform(distances, pixels.data.begin(), [](uint8_t distance) {
        return uint32_t(distance) * 0x01010101u;  // the same in all channels
    });

    // Read now, because the pixels are moved away below.
    const glm::vec2 paddedSize = pixels.size;
    const glm::ivec2 scaledSize = glm::ceil(paddedSize * scale);
    auto picture = std::make_shared<DistancePicture>(DistancePicture(std::move(pixels)).Draw(scaledSize));
    picture->name = "SDF Outline (Sprite)";
    // At 100 pixels per unit and a scale of 0.5, 200 padded pixels become 100, or 1 unit;
    // sdfSpriteScale is then 2 and restores the 2 units.
    picture->size = glm::vec2(scaledSize) / pixelsPerUnit;
    // Keeps the pivot on the same spot of the shape: 0 on a width of 100 with a margin of 10
    // becomes 10 / 120.
    picture->pivot = (source.pivot * glm::vec2(size) + float(margin)) / paddedSize;
    picture->maxPixelsPerUnit = pixelsPerUnit;
    outlineSprite = std::make_unique<Sprite>(picture);
    sdfSpriteScale = 1 / scale;
    insideDistance = settings.maxInside;
    outsideDistance = settings.maxOutside;
}

float SpriteOutlineAsset::Threshold(float thickness) const {
    // Limited to this range, so a thickness beyond the measured distance counts as the whole of
    // it.
    float part = 0;  // of the measured distance: 1 outside, -1 inside
    if (thickness > 0 && outsideDistance > 0) part = std::min(thickness / outsideDistance, 1.0f);
    if (thickness < 0 && insideDistance > 0) part = std::max(thickness / insideDistance, -1.0f);
    // The edge lies at one half: 3 pixels of a measured 6 outside give 0.25, and 3 of 6 inside
    // give 0.75.
    if (insideDistance > 0 && outsideDistance > 0) return 0.5f - part / 2;
    return insideDistance > 0 ? part + 1 : part;
}

}  // namespace quib
