/*
 * Paints marks on cells for one element and takes them back, reusing their objects. Marking goes
 * through MarkCellWithDisabled, which takes a CellMark from the pool of its template, fills it in,
 * shows it and only then adds it to the cell. Removal goes through RemoveWhere, which switches the
 * object off and parks the mark behind the active ones. Corrections hide marks or add some, and
 * ClearCorrections undoes both.
 */
#include "battle/grid/field/ElementMarks.h"

#include <algorithm>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridMark.h"
#include "battle/grid/field/GridSorted.h"

namespace quib {

ElementMarks::ElementMarks(CellElement& element) : element(element) {}
ElementMarks::~ElementMarks() = default;

Object* ElementMarks::MarkCell(glm::ivec2 coords, const Marking& marking) {
    const Grid* grid = element.CurrentGrid();
    Cell* cell = grid ? grid->TryCellAt(coords) : nullptr;
    return cell ? MarkCell(*cell, marking) : nullptr;
}

Object* ElementMarks::MarkCell(Cell& cell, const Marking& marking) {
    return cell.enabled ? &MarkCellWithDisabled(cell, marking) : nullptr;
}

Object* ElementMarks::MarkCellWithDisabled(glm::ivec2 coords, const Marking& marking) {
    const Grid* grid = element.CurrentGrid();
    Cell* cell = grid ? grid->TryCellAt(coords) : nullptr;
    return cell ? &MarkCellWithDisabled(*cell, marking) : nullptr;
}

Object& ElementMarks::MarkCellWithDisabled(Cell& cell, const Marking& marking) {
    CellMark& mark = Take(cell, marking.mark);
    // A reused mark still holds the values of its last use, so these are set anew, before Show
    // reads the cell and the color.
    mark.cell = &cell;
    mark.tag = marking.tag;
    mark.damageType = marking.damageType;
    mark.isCertain = marking.isCertain;
    mark.isAdded = mark.isHidden = false;
    mark.color = marking.color.value_or(Color{1, 0, 1, 1});
    Object& root = *mark.root;
    Show(mark, marking.direction);
    cell.AddMark(mark);
    return root;
}

CellMark& ElementMarks::Take(Cell& cell, const Object& original) {
    auto pool = std::ranges::find(pools, &original, [](const Pool& one) { return one.original.Get(); });
    if (pool == pools.end()) pool = pools.insert(pools.end(), Pool{&original});
    // With 2 of 3 marks active, this reuses marks[2]; with 3 of 3 active, Make appends marks[3].
    // Either way the mark stands at activeCount, so raising the count makes it active.
    CellMark& mark =
        pool->activeCount < pool->marks.size() ? *pool->marks[pool->activeCount] : Make(cell, *pool);
    ++pool->activeCount;
    return mark;
}

CellMark& ElementMarks::Make(Cell& cell, Pool& pool) {
    auto mark = std::make_unique<CellMark>();
    mark->element = &element;
    mark->root = &cell.HomeGrid().InstantiateInCell(*pool.original, cell.coords);
    mark->root->transform.SetLocalAngle(0);
    return *pool.marks.emplace_back(std::move(mark));
}

void ElementMarks::Show(CellMark& mark, glm::ivec2 direction) const {
    Object& root = *mark.root;
    const Grid& grid = mark.cell->HomeGrid();
    if (auto* sorted = root.Get<GridSorted>()) sorted->Sort(grid, mark.cell->coords);
    root.SetActive(true);
    root.transform.SetLocalPosition(grid.LocalPointForCell(*mark.cell));
    auto* look = root.Get<GridMark>();
    if (!look) return;
    look->SetSource(element);
    look->SetColor(mark.color);
    if (direction == glm::ivec2(0)) direction = element.GhostOrOwnDirection();
    if (direction != glm::ivec2(0)) look->SetDirection(direction);
}

/// Listeners may add or remove other marks whenever one goes, so each is looked up afresh.
template <class IsMeant>
void ElementMarks::RemoveWhere(IsMeant isMeant) {
    for (size_t index = 0; index < pools.size(); ++index) {
        for (size_t i = 0; index < pools.size() && i < pools[index].activeCount;) {
            Pool& pool = pools[index];
            CellMark& mark = *pool.marks[i];
            if (!isMeant(mark)) {
                ++i;
                continue;
            }
            // Moves the mark to the very end: with A, B, C active and D spare, removing B gives A,
            // C, D, B and a count of 2. C now stands at i, so i isn't raised. The count drops
            // before the cell is told, so listeners no longer find the mark among the active ones.
            std::rotate(pool.marks.begin() + i, pool.marks.begin() + i + 1, pool.marks.end());
            --pool.activeCount;
            if (mark.root) mark.root->SetActive(false);
            if (mark.cell) mark.cell->RemoveMark(mark);  // listeners ask the mark for its cell
        }
    }
}

void ElementMarks::RemoveMark(glm::ivec2 coords, MarkTag tag) {
    RemoveWhere([&](const CellMark& mark) {
        return mark.cell && mark.cell->coords == coords && (tag == MarkTag::None || mark.tag == tag);
    });
}

void ElementMarks::RemoveMark(const Object& markInstance) {
    RemoveWhere([&](const CellMark& mark) { return mark.root == &markInstance; });
}

void ElementMarks::ClearMarks() {
    // Called while the marks are still in place. It gets the same None as from
    // ClearMarks(MarkTag::None), so the tag alone doesn't tell the two apart.
    element.OnClearMarks(MarkTag::None);
    RemoveWhere([](const CellMark&) { return true; });
}

void ElementMarks::ClearMarks(MarkTag tag) {
    element.OnClearMarks(tag);
    RemoveWhere([&](const CellMark& mark) { return mark.tag == tag; });
}

std::vector<Ref<CellMark>> ElementMarks::EnumerateMarks(MarkTag tag) const {
    std::vector<Ref<CellMark>> found;
    for (const Pool& pool : pools)
        for (size_t i = 0; i < pool.activeCount; ++i)
            if (pool.marks[i]->tag == tag && !pool.marks[i]->isHidden) found.push_back(pool.marks[i].get());
    return found;
}

// A hidden mark leaves its cell but stays active in its pool, so that it can come back and Take
// doesn't hand it out.
void ElementMarks::SetHidden(CellMark& mark, bool value) {
    if (std::exchange(mark.isHidden, value) == value) return;
    if (mark.root) mark.root->SetActive(!value);
    if (value)
        mark.cell->RemoveMark(mark);
    else
        mark.cell->AddMark(mark);
}

// To strike a cell, copies the template, color and damage type of the first attack mark found,
// even a hidden one, and stops there. Without one to copy, the grid's mark for 1 regular damage
// serves. To spare a cell, hides each attack mark on it, in all pools.
void ElementMarks::Correct(Cell& cell, bool isStruck) {
    for (Pool& pool : pools)
        for (size_t i = 0; i < pool.activeCount; ++i) {
            CellMark& mark = *pool.marks[i];
            if (mark.tag != MarkTag::Attack) continue;
            if (!isStruck && mark.cell == &cell) SetHidden(mark, true);
            if (!isStruck) continue;
            MarkCellWithDisabled(cell, {.mark = *pool.original,
                                        .tag = mark.tag,
                                        .color = mark.color,
                                        .damageType = mark.damageType});
            pool.marks[pool.activeCount - 1]->isAdded = true;
            return;
        }
    const AttackMark* usual =
        isStruck ? cell.HomeGrid().markTemplates.ForDamage(1, DamageType::Regular) : nullptr;
    if (!usual || !usual->mark) return;
    MarkCellWithDisabled(cell, {.mark = *usual->mark, .tag = MarkTag::Attack, .color = usual->color});
    cell.Marks().back()->isAdded = true;
}

// False if there is no attack mark at all. With three of them, two hidden still give false, and
// three hidden give true.
bool ElementMarks::IsAttackCancelled() const {
    bool isHidden = false;
    for (const Pool& pool : pools)
        for (size_t i = 0; i < pool.activeCount; ++i) {
            if (pool.marks[i]->tag != MarkTag::Attack) continue;
            if (!pool.marks[i]->isHidden) return false;
            isHidden = true;
        }
    return isHidden;
}

void ElementMarks::ClearCorrections() {
    // Added marks go first: a later correction may have hidden one of them, and it mustn't be
    // shown again.
    RemoveWhere([](const CellMark& mark) { return mark.isAdded; });
    for (const Pool& pool : pools)
        for (size_t i = 0; i < pool.activeCount; ++i)
            SetHidden(*pool.marks[i], false);
}

void ElementMarks::Destroy() {
    if (pools.empty()) return;
    // The marks leave their cells first, while their objects still exist. Emptying the pools
    // afterwards makes a second call do nothing.
    ClearMarks();
    for (const Pool& pool : std::exchange(pools, {}))
        for (const auto& mark : pool.marks)
            if (mark->root) mark->root->Destroy();
}

}  // namespace quib
