#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "core/collections/PooledList.h"
#include "core/data/Flags.h"
#include "engine/events/Multicast.h"
#include "engine/routines/RoutineEvent.h"

namespace quib {

class CellElement;
class Grid;
struct CellMark;

/// How much light a cell gets. Both flags may be set, so test with HasAny.
enum class CellLighting { NoLight = 0, Twilight = 1, Light = 2 };
constexpr void IsSetOfFlags(CellLighting) {}

/// One cell of the battlefield and the elements on it, which come and go only through AddElement and
/// RemoveElement. An element that covers several cells is listed in all of them, and has one main cell.
class Cell : public Tracked {
    // First, and next to what follows: path searches ask thousands of cells who is in them.
    std::vector<Ref<CellElement>> elements;
    Grid& grid;

public:
    Cell(Grid& grid, glm::ivec2 coords) : grid(grid), coords(coords) {}

    const glm::ivec2 coords;
    bool enabled = true;  // false: a hole, which most elements can't cross and attacks don't mark
    CellLighting lighting = CellLighting::NoLight;

    Grid& HomeGrid() const { return grid; }

    /// In order of arrival. Iterate over an EnumeratePooledCopy if the loop may change the list.
    const std::vector<Ref<CellElement>>& Elements() const { return elements; }
    int ElementCount() const { return int(elements.size()); }

    /// Moves the element here from wherever it was. This becomes its main cell. In this order:
    ///
    /// - the cells that it leaves remove it from their lists and fire OnElementRemoved
    /// - its OnWillRemoveFromCell; if it leaves a grid, its OnWillRemoveFromGrid, and the battle unregisters
    ///   it
    /// - it gets its new cells; if it enters a grid, the battle registers it, then its OnAddedToGrid
    /// - its drawing order is updated, then its OnAddedToCell
    /// - its OnCellChanged
    /// - the new cells add it to their lists and fire OnElementAdded, the main one last
    ///
    /// Cells that it covers both before and after aren't notified. If a listener removes the element or moves
    /// it on, the remaining steps are skipped. The element's object stays where it is.
    void AddElement(CellElement& element);

    /// Takes the element off the grid. Throws if this isn't its main cell.
    void RemoveElement(CellElement& element);

    /// Notifies listeners of an element that crosses this cell without stopping.
    void Traverse(CellElement& element) { OnElementTraverse(*this, element); }

    // What a walking element has to wait for here. Empty if there is nothing.
    Routine WaitBeforeAddElement(CellElement& element);
    Routine WaitAfterAddElement(CellElement& element);

    RoutineEvent<Ref<Cell>, Ref<CellElement>> OnBeforeElementAdded;  // these two only for walks
    RoutineEvent<Ref<Cell>, Ref<CellElement>> OnAfterElementAdded;
    Multicast<Cell&, CellElement&> OnElementAdded;
    Multicast<Cell&, CellElement&> OnElementRemoved;
    Multicast<Cell&, CellElement&> OnElementTraverse;
    Multicast<Cell&, CellElement&> OnTraversalCostChanged;  // such as when a door opens or closes

    /// What elements have painted here. They own their marks and remove them.
    const std::vector<Ref<CellMark>>& Marks() const { return marks; }
    void AddMark(CellMark& mark);
    void RemoveMark(CellMark& mark);
    Multicast<CellMark&, bool> OnMarked;  // whether the mark was added

    /// "[Cell 3x4]"
    std::string Text() const;

private:
    using Hook = RoutineEvent<Ref<Cell>, Ref<CellElement>>;

    PooledList<Ref<Cell>> CellsOf(const CellElement& element);
    void Notify(const Multicast<Cell&, CellElement&>& event, CellElement& element);
    void AddElementInternal(CellElement& element);
    void RemoveElementInternal(CellElement& element);
    Routine Ask(const Hook& hook, CellElement& element);

    std::vector<Ref<CellMark>> marks;
};

}  // namespace quib
