#pragma once

#include <string>
#include <string_view>

#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/field/LegendCopies.h"

namespace quib {

class Cell;
class CellElement;
class Grid;
struct SignalType;

/// Places everything that a blueprint describes on the cells of a new grid, in the reading order of the
/// drawing, and then links it. Mistakes are logged with their file and cell; only the faulty part is missing.
class GridBuilder {
public:
    GridBuilder(Grid& grid, const GridBlueprint& blueprint) : grid(grid), blueprint(blueprint) {}

    void Build();

private:
    template <class Action>
    void ForEachCell(Action action);

    void CheckLetters();
    void Fill(Cell& cell);
    bool IsElement(const Cell& cell, const Tracked& templateOrGroup);
    void Place(Cell& cell, const LegendCopies::Kind& kind, glm::ivec2 direction);
    template <class Action>
    void ForEachDrawn(const std::string& letters, Action action);
    void Link(const GridBlueprint::SignalLink& link);
    void LinkSender(const GridBlueprint::SignalLink& link, const SignalType& signal, CellElement& sender);
    std::string ListAlternatives(std::string_view intro, const std::string& letters,
                                 std::vector<std::string_view> (*signalsOf)(const Tracked&));
    bool IsDrawn(const std::string& letters) const;
    std::string PlaceOf(const Cell& cell) const;
    void LogMistake(const std::string& place, std::string_view mistake) const;

    /// An element and the cell with its letter. A large element also covers cells with other letters.
    struct Drawn {
        glm::ivec2 coords;
        Ref<CellElement> element;
    };

    Grid& grid;
    const GridBlueprint& blueprint;
    std::vector<Drawn> drawn;

    LegendCopies copies;

    // What was already logged: a mistake in the legend is logged only once.
    bool isUnknown[128] = {};
    std::vector<const Tracked*> misfits;
};

}  // namespace quib
