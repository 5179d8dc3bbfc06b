#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class Grid;

/// Paves a grid with tiles, except for its holes. They have thick sides, which those in front of them cover.
class GridFloor : public Component {
public:
    Ref<Grid> grid;
    std::string tiles;             // "field/tile-night-" and the letter of a cell and ".svg" are its picture
    std::vector<std::string> map;  // a letter for each cell, drawn as the field of the blueprint; none: "a"

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    char LetterAt(glm::ivec2 coords) const;

    Ref<Object> paved;

    BOOST_DESCRIBE_CLASS(GridFloor, (Component), (grid, tiles, map), (), ())
};

}  // namespace quib
