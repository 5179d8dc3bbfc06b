#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// A floating floor of tiles. The map has a letter for each tile, and spaces for holes.
class Island : public Component {
public:
    /// Floor coordinates count tiles: x points down to the right, y down to the left. The centre of the first
    /// tile is (0, 0).
    static glm::vec2 ToPicture(glm::vec2 place);
    static glm::vec2 ToFloor(glm::vec2 picture);

    bool IsFloor(glm::vec2 place) const;

protected:
    void OnCreated() override;

private:
    std::vector<std::string> map;
    std::string tiles;  // start of the tiles' picture paths: "field/tile-night-" + letter + ".svg"

    BOOST_DESCRIBE_CLASS(Island, (Component), (), (), (map, tiles))
};

}  // namespace quib
