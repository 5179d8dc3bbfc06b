#pragma once

#include <optional>
#include <vector>

#include "engine/drawing/Texture.h"

namespace engine {

/// A texture that many pictures share, so that they can be drawn at once. It is cut into shelves, and those
/// into slots for the pictures.
class AtlasPage : public Texture {
public:
    using Texture::Texture;

    /// The upper left corner of a free slot; nullopt if there is no room.
    std::optional<glm::ivec2> Take(glm::ivec2 size);
    void GiveBack(glm::ivec2 corner, glm::ivec2 size);

    int TakenPixels() const { return takenPixels; }
    bool IsEmpty() const { return takenPixels == 0; }

private:
    struct Gap {
        int left, right;
    };
    struct Shelf {
        int top, height;
        std::vector<Gap> gaps;  // from left to right
    };

    Shelf* FindShelf(glm::ivec2 size);
    Shelf* AddShelf(int height);

    std::vector<Shelf> shelves;  // from top to bottom
    int takenPixels = 0;
};

}  // namespace engine
