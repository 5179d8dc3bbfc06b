/*
 * Finds the cells of everybody who shares the attacker's hitpoints, then either marks them or
 * plays an effect in each. The cells are looked up anew on every call, so marks and effects follow
 * members who have moved.
 */
#include "battle/flow/patterns/SupportEffect.h"

#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {

static PooledList<Cell*> CellsOfSupported(const AbstractCellEffect::Context& context) {
    PooledList<Cell*> cells;
    auto add = [&](CellElement& element) {
        auto* moving = dynamic_cast<MovingElement*>(&element);
        // Moving elements count at their ghost's cell if they have one, others at their main cell.
        // Members without a cell are left out.
        if (Cell* cell = moving ? moving->GhostOrOwnCell() : element.MainCell()) cells.push_back(cell);
    };
    if (!context.element->Hitpoints()) return cells;
    const auto& group = context.element->Hitpoints()->Container().GroupElements();
    for (const Ref<CellElement>& member : group)
        if (member) add(*member);
    // An attacker whose hitpoints have no group stands for himself. Without hitpoints the list
    // stays empty and nothing is shown.
    if (group.empty()) add(*context.element);
    return cells;
}

void SupportEffect::MarkSupported(Context& context, const Color& color) {
    const Ref<Object>& look = context.grid->markTemplates.effectMark;
    if (!look) return;
    for (Cell* cell : CellsOfSupported(context))
        context.AddMark(cell->coords, {*look, MarkTag::Attack, color});
}

void SupportEffect::ShowAtSupported(const Context& context, const Ref<Object>& effect) {
    if (!effect) return;
    for (const Cell* cell : CellsOfSupported(context))
        context.grid->InstantiateInCell(*effect, cell->coords);
}

}  // namespace quib
