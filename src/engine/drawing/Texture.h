#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <utility>
#include <vector>

#include "engine/references/Tracked.h"

namespace engine {

/// Pixels to draw with: red in the lowest byte, premultiplied by alpha, top row first. Transparent until
/// something is written. Needs no window: whatever is written waits until the texture is drawn.
class Texture : public Tracked {
public:
    explicit Texture(glm::ivec2 size);

    glm::ivec2 Size() const { return size; }

    /// Writes pixels to a part of the texture, which must lie inside. The corner is the upper left one.
    void Write(glm::ivec2 corner, glm::ivec2 size, std::vector<uint32_t> pixels);

    struct Change {
        glm::ivec2 corner;
        glm::ivec2 size;
        std::vector<uint32_t> pixels;
    };
    /// What was written since the last call, for the code that draws.
    std::vector<Change> TakeChanges() const { return std::exchange(changes, {}); }

private:
    glm::ivec2 size;
    mutable std::vector<Change> changes;
};

}  // namespace engine
