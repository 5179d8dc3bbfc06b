#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <utility>
#include <vector>

#include "engine/references/Tracked.h"

namespace engine {

/// Pixels to draw with: red in the lowest byte, the alpha multiplied in, top row first. Transparent until
/// something is written. It needs no window: what was written waits until a picture is drawn with it.
class Texture : public Tracked {
public:
    explicit Texture(glm::ivec2 size);

    glm::ivec2 Size() const { return size; }

    /// Puts pixels into a part of it, which must lie inside. The corner is the upper left one.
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
