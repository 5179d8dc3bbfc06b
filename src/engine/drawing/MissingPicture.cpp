/*
 * Paints a bordered square with both diagonals, at whatever size is asked for, to mark a picture
 * that is missing.
 */
#include <algorithm>

#include "engine/drawing/Picture.h"

namespace engine {

MissingPicture::MissingPicture(std::string missing) {
    name = std::move(missing);
}

/// A crossed-out square in a colour that nothing else has.
Pixels MissingPicture::Draw(glm::ivec2 size) const {
    constexpr uint32_t pink = 0xffff00ff, dark = 0xff200020;
    Pixels pixels(size);
    int line = std::max(1, std::min(size.x, size.y) / 16);
    for (int y = 0; y < size.y; ++y) {
        // The diagonal's column in this row: at 64 by 32, row 8 gives 16, and the other diagonal
        // mirrors it. 64 bits keep the product from overflowing.
        int cross = int(int64_t(y) * size.x / size.y);
        for (int x = 0; x < size.x; ++x) {
            bool isEdge = std::min({x, y, size.x - 1 - x, size.y - 1 - y}) < line;
            bool isCross = std::abs(x - cross) <= line || std::abs(size.x - 1 - x - cross) <= line;
            pixels.data[size_t(y) * size.x + x] = isEdge || isCross ? dark : pink;
        }
    }
    return pixels;
}

}  // namespace engine
