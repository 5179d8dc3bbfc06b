#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// A floor of tiles that floats in the night. Its map has a letter for each tile, and blanks for holes.
class Island : public Component {
public:
    /// Places on the floor count tiles: x goes down to the right, y down to the left. The middle of the first
    /// tile is (0, 0).
    static glm::vec2 ToPicture(glm::vec2 place);
    static glm::vec2 ToFloor(glm::vec2 picture);

    bool IsFloor(glm::vec2 place) const;

protected:
    void OnCreated() override;

private:
    std::vector<std::string> map;
    std::string tiles;  // "field/tile-night-" and the letter and ".svg" are a tile's picture

    BOOST_DESCRIBE_CLASS(Island, (Component), (), (), (map, tiles))
};

}  // namespace quib
