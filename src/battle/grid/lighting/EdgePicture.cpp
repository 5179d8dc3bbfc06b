/*
 * Turns a figure's picture into a white band along its outline. Draw takes the alpha of the figure
 * as coverage, closes narrow gaps, fills holes, and keeps what lies in a slightly widened shape
 * but not in a narrowed one. The shape is worked on in a larger field than the picture, so that
 * widening has room and the corner stays empty for the search for holes.
 */
#include "battle/grid/lighting/EdgePicture.h"

#include <algorithm>
#include <cmath>

namespace quib {
namespace {

/// How much of each pixel a shape covers. Its borders stay smooth when it is widened or narrowed.
class CoveredShape {
public:
    explicit CoveredShape(glm::ivec2 size) : size(size), covered(size_t(size.x) * size_t(size.y)) {}

    uint8_t& At(int x, int y) { return covered[IndexOf({x, y})]; }

    // Each pixel takes the highest coverage within a disc around it. A radius of 10 is done as 4,
    // 4 and 2. Below 1 the disc is a single pixel and the shape stays as it is.
    CoveredShape Widened(float radius) const {
        constexpr float step = 4;  // several small discs have fewer pixels than a large one
        if (radius > step) return Widened(step).Widened(radius - step);
        CoveredShape wide = *this;
        const int most = int(radius);
        for (int down = -most; down <= most; ++down) {
            const int aside = int(std::sqrt(radius * radius - float(down * down)));
            for (int right = -aside; right <= aside; ++right)
                wide.Add(*this, right, down);
        }
        return wide;
    }

    // Widens the uncovered part instead. Places beyond the field don't count as uncovered, so a
    // shape that touched the border would not shrink from there.
    CoveredShape Narrowed(float radius) const { return Inverse().Widened(radius).Inverse(); }

    /// Needs an empty corner. The pixels at the outer border stay smooth.
    CoveredShape WithoutHoles() const {
        CoveredShape isOutside(size), filled = *this;
        // Floods the outside from the corner, through pixels covered by less than half. It goes in
        // four directions, not diagonally, so it can't slip through an outline whose pixels touch
        // at their corners.
        for (std::vector<glm::ivec2> next = {{0, 0}}; !next.empty();) {
            const glm::ivec2 place = next.back();
            next.pop_back();
            if (!Has(place) || covered[IndexOf(place)] >= 128 || isOutside.covered[IndexOf(place)]) continue;
            isOutside.covered[IndexOf(place)] = 255;
            for (glm::ivec2 way : {glm::ivec2(1, 0), glm::ivec2(-1, 0), glm::ivec2(0, 1), glm::ivec2(0, -1)})
                next.push_back(place + way);
        }
        // A radius of 1.5 reaches the eight neighbours. Pixels that close to the outside keep
        // their own coverage; everything deeper becomes full, holes included.
        const CoveredShape isNearOutside = isOutside.Widened(1.5f);
        for (size_t i = 0; i < covered.size(); ++i)
            if (!isNearOutside.covered[i]) filled.covered[i] = 255;
        return filled;
    }

private:
    bool Has(glm::ivec2 place) const {
        return place.x >= 0 && place.y >= 0 && place.x < size.x && place.y < size.y;
    }
    size_t IndexOf(glm::ivec2 place) const { return size_t(place.y) * size_t(size.x) + size_t(place.x); }

    CoveredShape Inverse() const {
        CoveredShape inverse = *this;
        for (uint8_t& one : inverse.covered)
            one = uint8_t(255 - one);
        return inverse;
    }

    void Add(const CoveredShape& other, int right, int down) {
        // Limits the loop to pixels whose source is inside too. With a width of 10 and `right` =
        // -2, x runs from 2 to 9 and reads 0 to 7.
        const int first = std::max(0, -right), last = std::min(size.x, size.x - right);
        for (int y = std::max(0, -down); y < std::min(size.y, size.y - down); ++y) {
            uint8_t* to = &covered[size_t(y) * size_t(size.x)];
            const uint8_t* from = &other.covered[size_t(y + down) * size_t(size.x)];
            for (int x = first; x < last; ++x)
                to[x] = std::max(to[x], from[x + right]);
        }
    }

    glm::ivec2 size;
    std::vector<uint8_t> covered;
};

/// Shadows are no part of the shape.
uint8_t Covered(uint32_t pixel) {
    // Alpha up to this value counts as nothing, and the rest is stretched to the full range: 110
    // gives 0, 200 gives 158, 255 gives 255.
    constexpr int darkestShadow = 110;
    return uint8_t(std::max(0, int(pixel >> 24) - darkestShadow) * 255 / (255 - darkestShadow));
}

}  // namespace

EdgePicture::EdgePicture(std::shared_ptr<const Picture> shown, float width)
    : Picture(*shown), figure(std::move(shown)), width(width) {}

Pixels EdgePicture::Draw(glm::ivec2 drawnSize) const {
    // Converts units to pixels: a width of 0.1 on a picture 2 units wide, drawn with 200 pixels,
    // is an edge of 10. Gaps up to about 15 are closed then, and the margin is 9.
    const float edge = width * float(drawnSize.x) / size.x, widestGap = edge * 1.5f;
    const int margin = int(widestGap / 2) + 2;
    Pixels pixels = figure->Draw(drawnSize);
    CoveredShape shape(drawnSize + 2 * margin);
    const auto forEach = [&](const auto& action) {
        for (int y = 0; y < drawnSize.y; ++y)
            for (int x = 0; x < drawnSize.x; ++x)
                action(pixels.data[size_t(y) * size_t(drawnSize.x) + size_t(x)], x + margin, y + margin);
    };
    forEach([&](uint32_t pixel, int x, int y) { shape.At(x, y) = Covered(pixel); });

    // Widening by half a gap lets both sides meet, and narrowing by the same amount brings the
    // outer border back while the gap stays shut. Holes come last, since closing a gap can create
    // one.
    const CoveredShape closed = shape.Widened(widestGap / 2).Narrowed(widestGap / 2).WithoutHoles();
    // A pixel wider than the figure, whose own dark edge would be seen otherwise.
    CoveredShape outside = closed.Widened(1), inside = closed.Narrowed(edge);
    forEach([&](uint32_t& pixel, int x, int y) {
        // The same value in all four bytes is white with premultiplied alpha: 100 gives
        // 0x64646464. Inside the figure the second factor is 0, so nothing is left there.
        pixel = uint32_t(outside.At(x, y) * (255 - inside.At(x, y)) / 255) * 0x01010101u;
    });
    return pixels;
}

}  // namespace quib
