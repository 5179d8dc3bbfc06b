/*
 * Checks pixels and queues them as changes, in the order written, until the drawing code takes
 * them.
 */
#include "engine/drawing/Texture.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

Texture::Texture(glm::ivec2 size) : size(std::max(size.x, 1), std::max(size.y, 1)) {}

void Texture::Write(glm::ivec2 corner, glm::ivec2 part, std::vector<uint32_t> pixels) {
    // Subtracting from the size, rather than adding corner and part, can't overflow once the
    // corner is known not to be negative.
    bool isInside = corner.x >= 0 && corner.y >= 0 && part.x >= 0 && part.y >= 0 &&
                    part.x <= size.x - corner.x && part.y <= size.y - corner.y;
    if (!isInside || pixels.size() != size_t(part.x) * size_t(part.y))
        throw std::out_of_range("the pixels don't fit into the texture");
    if (!pixels.empty()) changes.push_back({corner, part, std::move(pixels)});
}

}  // namespace engine
