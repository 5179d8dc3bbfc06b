#pragma once

#include <stdexcept>
#include <string>
#include <vector>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/planning/PlannedMove.h"

namespace quib {

/// A planned move with the owner's data for each cell of the path: the cost of the step, the mark on it.
///
///     struct Step { int cost; Ref<CellMark> mark; };
///     PlannedPath<Step> plannedMove{*this};
template <class UserData>
class PlannedPath : public PlannedMove {
public:
    struct Node {
        Ref<Cell> cell;
        UserData userData{};  // the first cell keeps the default
    };

    using PlannedMove::PlannedMove;
    using PlannedMove::TryToAddCell;

    /// Whether the path may continue to this cell, entered in this direction. If there are several listeners,
    /// the last one decides. Listeners of this and of the next event may fill in the data.
    ListenerList<bool, Cell&, glm::ivec2, UserData&> OnShouldAddCellToPath;
    Multicast<Cell&, glm::ivec2, UserData&> OnAddedCellToPath;
    /// The flag says whether the whole path is being reset.
    Multicast<Cell&, const UserData&, bool> OnRemovedCellFromPath;

    const std::vector<Node>& Path() const { return path; }
    void SetDataForPathNode(int index, UserData data) { path.at(index).userData = std::move(data); }

    int PathLength() const override { return int(path.size()); }
    Cell& CellForPathNode(int index) const override { return *path.at(index).cell; }

    void BeginPath() override {
        if (!path.empty())
            throw std::logic_error("Cannot begin path, path already " + std::to_string(path.size()) +
                                   " nodes long");
        path.push_back({element.MainCell()});
        pathDirty = true;
    }

    bool TryToAddCell(Cell& cell, glm::ivec2 direction) override {
        UserData data{};
        bool isAccepted = true;
        for (const auto& listener : OnShouldAddCellToPath.Listeners())
            if (listener.IsAlive()) isAccepted = listener(cell, direction, data);
        if (!isAccepted) return false;
        path.push_back({&cell, data});
        pathDirty = true;
        SetDirection(direction);
        OnAddedCellToPath(cell, direction, data);
        path.back().userData = std::move(data);
        return true;
    }

    void InvalidateLastNode(glm::ivec2 direction = {0, 0}) override {
        const Node removed = std::move(path.back());
        path.pop_back();
        pathDirty = true;
        if (direction == glm::ivec2(0) && path.size() > 1)
            direction = path.back().cell->coords - path[path.size() - 2].cell->coords;
        if (direction != glm::ivec2(0)) SetDirection(direction);
        OnRemovedCellFromPath(*removed.cell, removed.userData, false);
        TriggerPathChangedIfDirty(PlanningMode::Movement);
    }

protected:
    /// Removes the last cell first.
    void ClearPath() override {
        for (size_t i = path.size(); i-- > 0;)
            OnRemovedCellFromPath(*path[i].cell, path[i].userData, true);
        path.clear();
    }

private:
    std::vector<Node> path;
};

}  // namespace quib
