#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "core/collections/PooledList.h"
#include "core/data/Flags.h"
#include "engine/events/Multicast.h"
#include "engine/routines/AwaitedHooks.h"

namespace quib {

class CellElement;
class Grid;
struct CellMark;

/// How much light there is. Several may be set: what reacts to light asks with HasAny.
enum class CellLighting { NoLight = 0, Twilight = 1, Light = 2 };
constexpr void IsSetOfFlags(CellLighting) {}

/// One cell of the battlefield and what stands on it. Elements come and go only through AddElement and
/// RemoveElement. An element that covers several cells is in the lists of all, and has one main cell.
class Cell : public Tracked {
    // First, beside what follows: searches for paths ask thousands of cells who is in them.
    std::vector<Ref<CellElement>> elements;
    Grid& grid;

public:
    Cell(Grid& grid, glm::ivec2 coords) : grid(grid), coords(coords) {}

    const glm::ivec2 coords;
    bool enabled = true;  // a hole otherwise: most can't cross it, and attacks don't mark it
    CellLighting lighting = CellLighting::NoLight;

    Grid& HomeGrid() const { return grid; }

    /// In the order in which they came. A walk that may change it needs EnumeratePooledCopy.
    const std::vector<Ref<CellElement>>& Elements() const { return elements; }
    int ElementCount() const { return int(elements.size()); }

    /// Puts it here with its main cell, wherever it was. In this order:
    ///
    /// - it is out of the lists of the cells that it leaves, and these tell it (OnElementRemoved)
    /// - OnWillRemoveFromCell, and if it comes from another grid, OnWillRemoveFromGrid; the battle forgets it
    /// - it knows its new cells; if the grid is new to it, the battle knows it, and then OnAddedToGrid
    /// - it is drawn in its new place; OnAddedToCell
    /// - its OnCellChanged
    /// - it is in the lists of its new cells, and these tell it (OnElementAdded), the main one last
    ///
    /// Cells that it covers before and after notice nothing. Each of those who hear of it may take the
    /// element off again or move it on: then the rest of this doesn't happen. Its object stays where it is.
    void AddElement(CellElement& element);

    /// Takes it off the grid. Throws if this isn't its main cell.
    void RemoveElement(CellElement& element);

    /// It crosses this cell without stopping.
    void Traverse(CellElement& element) { OnElementTraverse(*this, element); }

    // What somebody who walks here has to wait for. None if there is nothing.
    Routine WaitBeforeAddElement(CellElement& element);
    Routine WaitAfterAddElement(CellElement& element);

    AwaitedHooks<Ref<Cell>, Ref<CellElement>> OnBeforeElementAdded;  // only of walks, as the next one
    AwaitedHooks<Ref<Cell>, Ref<CellElement>> OnAfterElementAdded;
    Multicast<Cell&, CellElement&> OnElementAdded;
    Multicast<Cell&, CellElement&> OnElementRemoved;
    Multicast<Cell&, CellElement&> OnElementTraverse;
    Multicast<Cell&, CellElement&> OnTraversalCostChanged;  // a door here has opened or closed

    /// What elements have painted here. Marks belong to them; they take them off.
    const std::vector<Ref<CellMark>>& Marks() const { return marks; }
    void AddMark(CellMark& mark);
    void RemoveMark(CellMark& mark);
    Multicast<CellMark&, bool> OnMarked;  // on or off

    /// "[Cell 3x4]"
    std::string Text() const;

private:
    using Hook = AwaitedHooks<Ref<Cell>, Ref<CellElement>>;

    PooledList<Ref<Cell>> CellsOf(const CellElement& element);
    void Tell(const Multicast<Cell&, CellElement&>& event, CellElement& element);
    void AddElementInternal(CellElement& element);
    void RemoveElementInternal(CellElement& element);
    Routine Ask(const Hook& hook, CellElement& element);

    std::vector<Ref<CellMark>> marks;
};

}  // namespace quib
