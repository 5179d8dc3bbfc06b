#include "battle/grid/field/GridBuilder.h"

#include "battle/grid/elements/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scene.h"

namespace quib {

void GridBuilder::Build() {
    for (int x = 0; x < grid.Size().x; ++x) {
        for (int y = 0; y < grid.Size().y; ++y) {
            Cell& cell = grid.CellAt({x, y});
            if (const auto* configuration = blueprint.ConfigurationAt(cell.coords))
                Fill(cell, *configuration);
            else
                LogMistake(cell, "the legend doesn't say what is here");
        }
    }
}

void GridBuilder::Fill(Cell& cell, const GridBlueprint::CellConfiguration& configuration) {
    cell.enabled = configuration.cellEnabled;
    for (const Ref<Tracked>& templateOrGroup : configuration.elements)
        if (CellElement* element = grid.InstantiateElementOrGroup(templateOrGroup.Get(), cell.coords))
            cell.AddElement(*element);
}

void GridBuilder::LogMistake(const Cell& cell, std::string_view mistake) const {
    const Object& owner = blueprint.Owner();
    LogError("{0}: {1}: cell {2}, {3}: {4}", owner.HomeScene()->Path(), owner.Path(), cell.coords.x,
             cell.coords.y, mistake);
}

}  // namespace quib
