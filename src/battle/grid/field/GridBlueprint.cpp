#include "battle/grid/field/GridBlueprint.h"

#include <algorithm>

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(GridBlueprint)

glm::ivec2 GridBlueprint::GridSize() const {
    size_t longest = 0;
    for (const std::string& row : field)
        longest = std::max(longest, row.size());
    return {longest, field.size()};
}

const GridBlueprint::CellConfiguration* GridBlueprint::ConfigurationAt(glm::ivec2 coords) const {
    static const CellConfiguration empty, hole{.cellEnabled = false, .elements = {}, .elementDirection = {}};
    const std::string& row = field[field.size() - 1 - coords.y];
    const std::string letter(1, size_t(coords.x) < row.size() ? row[coords.x] : ' ');
    if (const CellConfiguration* known = legend.Find(letter)) return known;
    return letter == "." ? &empty : letter == " " ? &hole : nullptr;
}

}  // namespace quib
