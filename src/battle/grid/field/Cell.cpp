#include "battle/grid/field/Cell.h"

#include <algorithm>
#include <stdexcept>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/view/CellMark.h"

namespace quib {

template <class Action>
static void ForEachMainLast(const std::vector<Ref<Cell>>& cells, Action action) {
    for (size_t i = 1; i < cells.size(); ++i)
        action(cells[i]);
    if (!cells.empty()) action(cells.front());
}

std::string Cell::Text() const {
    return "[Cell " + std::to_string(coords.x) + "x" + std::to_string(coords.y) + "]";
}

void Cell::AddElement(CellElement& element) {
    if (element.MainCell() == this) return;
    const auto newCells = CellsOf(element);
    const auto oldCells = ToPooledList(element.AllCells());
    const int lastMove = element.moves;
    auto leave = [&](const Ref<Cell>& cell) {
        if (element.moves != lastMove || !cell) return;
        if (std::ranges::find(newCells, cell) == newCells.end()) cell->RemoveElementInternal(element);
    };
    ForEachMainLast(oldCells, leave);
    if (element.moves != lastMove) return;

    const int move = element.UpdateCells(newCells);
    ForEachMainLast(newCells, [&](const Ref<Cell>& cell) {
        if (element.moves == move) cell->AddElementInternal(element);
    });
}

void Cell::RemoveElement(CellElement& element) {
    if (element.MainCell() != this)
        throw std::logic_error("Element " + element.Owner().Name() + " not part of cell " + Text());
    const int lastMove = element.moves;
    for (const Ref<Cell>& cell : ToPooledList(element.AllCells()))
        if (element.moves == lastMove) cell->RemoveElementInternal(element);
    if (element.moves == lastMove) element.UpdateCells({});
}

/// The cells that the element would cover with this as its main cell, which comes first.
PooledList<Ref<Cell>> Cell::CellsOf(const CellElement& element) {
    PooledList<Ref<Cell>> cells;
    cells.push_back(this);
    for (glm::ivec2 offset : element.multiCell)
        if (Cell* cell = grid.TryCellAt(coords + offset)) cells.push_back(cell);
    return cells;
}

/// Notifies everybody but the element itself, which has its own hooks.
void Cell::Notify(const Multicast<Cell&, CellElement&>& event, CellElement& element) {
    for (const auto& listener : event.Listeners())
        if (listener.IsAlive() && listener.ListeningComponent() != &element) listener(*this, element);
}

/// The element is already in the list if it covered this cell before the move, too.
void Cell::AddElementInternal(CellElement& element) {
    if (std::ranges::find(elements, &element) != elements.end()) return;
    elements.push_back(&element);
    Notify(OnElementAdded, element);
}

/// The element may not be in the list yet: it can leave while still arriving, when its first step kills it.
void Cell::RemoveElementInternal(CellElement& element) {
    auto found = std::ranges::find(elements, &element);
    if (found == elements.end()) return;
    elements.erase(found);
    Notify(OnElementRemoved, element);
}

void Cell::AddMark(CellMark& mark) {
    marks.push_back(&mark);
    OnMarked(mark, true);
}

void Cell::RemoveMark(CellMark& mark) {
    auto found = std::ranges::find(marks, &mark);
    if (found == marks.end()) return;
    marks.erase(found);
    OnMarked(mark, false);
}

Routine Cell::WaitBeforeAddElement(CellElement& element) {
    return Ask(OnBeforeElementAdded, element);
}

Routine Cell::WaitAfterAddElement(CellElement& element) {
    return Ask(OnAfterElementAdded, element);
}

Routine Cell::Ask(const Hook& hook, CellElement& element) {
    const auto listeners = hook.Listeners();
    return listeners.begin() == listeners.end() ? Routine() : hook.Ask(this, &element);
}

}  // namespace quib
