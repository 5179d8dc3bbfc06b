/*
 * Turns a pattern into one context per cell that has an effect, placed on the grid for the
 * attacker's ghost or own direction. Mark rebuilds these contexts and lets the pattern mark them;
 * HasTarget then reads the results stored in them. FindStruck runs the marking on a throwaway set
 * instead.
 */
#include "battle/flow/patterns/ActionPatternContext.h"

#include <algorithm>

#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"

namespace quib {

ActionPattern::Context::Context(MovingElement& element, ActionPattern& pattern)
    : element(&element), pattern(&pattern) {}
ActionPattern::Context::~Context() = default;

void ActionPattern::Context::Mark() {
    CreateContexts();
    pattern->MarkAttack(*this);
}

// Facing up, an anchor of (3, 2), an offset of (1, 0) and a cell at (0, 1) give the coordinates
// (4, 3).
void ActionPattern::Context::CreateContexts() {
    contexts.clear();
    const glm::ivec2 direction = element->GhostOrOwnDirection();
    const glm::ivec2 base = pattern->FindAnchor(*this) + anchorOffset;
    for (const ActionPatternCell& cell : pattern->cells) {
        if (!cell.effect) continue;
        auto& context = contexts.emplace_back(cell.effect->GetContext());
        context->element = element;
        context->pattern = pattern;
        context->grid = element->CurrentGrid();
        context->cell = cell;
        context->markInDisabledCells = markInDisabledCells;
        context->unshiftedCoords = base + GridTraversal::RotateToDirection(cell.position, direction);
        context->coords = context->unshiftedCoords;
        context->direction = GridTraversal::RotateToDirection(cell.direction, direction);
    }
}

std::set<const CellElement*> ActionPattern::Context::FindStruck() {
    std::set<const CellElement*> struck;
    // The planned contexts are set aside and put back afterwards, so their results survive. The
    // temporary ones hold a pointer to the local set and must not outlive this call.
    auto marked = std::exchange(contexts, {});
    CreateContexts();
    for (const auto& context : contexts)
        context->struck = &struck;
    pattern->MarkCells(*this);
    contexts = std::move(marked);
    return struck;
}

bool ActionPattern::Context::HasTarget() const {
    return std::ranges::any_of(contexts, [](const auto& context) { return context->hasTarget; });
}

// Reaches only the contexts that exist now. Laying out the pattern again discards the flag.
void ActionPattern::Context::ForceIncidental() {
    for (const auto& context : contexts)
        context->forceIncidental = true;
}

}  // namespace quib
