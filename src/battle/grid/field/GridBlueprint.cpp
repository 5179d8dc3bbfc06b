/*
 * Reads a cell from the drawing by its coordinates, then finds what its character stands for:
 * first in the legend, then among the built-in meanings of dot and space. The grid is as wide as
 * the longest row, so shorter rows end in holes.
 */
#include "battle/grid/field/GridBlueprint.h"

#include <algorithm>

#include "battle/grid/field/LegendCopies.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(GridBlueprint)

void GridBlueprint::LoadAhead() const {
    LegendCopies copies;
    for (const auto& [letter, configuration] : legend)
        for (const LegendCopies::Kind& kind : copies.KindsOf(configuration))
            if (const auto* one = dynamic_cast<const Object*>(kind.copy.Get()))
                for (const LoadsAhead* part : one->AllInChildren<LoadsAhead>(Include::All))
                    part->LoadAhead();
}

bool GridBlueprint::CellConfiguration::IsDefault() const {
    return cellEnabled && elements.empty() && elementDirection == glm::ivec2(0) && components.text.empty() &&
           name.empty() && behaviour.text.empty();
}

glm::ivec2 GridBlueprint::GridSize() const {
    size_t longest = 0;
    for (const std::string& row : field)
        longest = std::max(longest, row.size());
    return {longest, field.size()};
}

char GridBlueprint::LetterAt(glm::ivec2 coords) const {
    // Rows are stored top first while y counts up: with 4 rows, y = 0 reads field[3]. Only x may
    // lie outside, so y must be within the field.
    const std::string& row = field[field.size() - 1 - coords.y];
    return size_t(coords.x) < row.size() ? row[coords.x] : ' ';  // editors strip spaces at the end of a line
}

const GridBlueprint::CellConfiguration* GridBlueprint::ConfigurationAt(glm::ivec2 coords) const {
    static const CellConfiguration empty, hole{.cellEnabled = false};
    const char letter = LetterAt(coords);
    // Asked first, so a legend can give even the dot and the space another meaning.
    if (const CellConfiguration* known = legend.Find(std::string(1, letter))) return known;
    return letter == '.' ? &empty : letter == ' ' ? &hole : nullptr;
}

}  // namespace quib
