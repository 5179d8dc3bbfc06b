/*
 * Goes along the whole line, hurting or collecting what is in each cell, and then does all pushes
 * together.
 */
#include "battle/flow/effects/CE_Pellin_assist.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CE_Pellin_assist)

void CE_Pellin_assist::MarkCell(const DistanceContext& context, glm::ivec2 place) const {
    context.AddAssistMark(place, DamageType::Regular);
}

Routine CE_Pellin_assist::Do(std::shared_ptr<DistanceContext> context) {
    Pushes pushes;
    // Takes the distance set for the cell, not context->distance, so an obstacle doesn't shorten
    // the line. It ends where the grid does.
    for (int i = 0; i < context->cell.distance; ++i) {
        const Cell* cell = context->CellAt(context->CoordsOnLine(i));
        if (!cell) break;
        HurtOrCollectPushes(*context, *cell, pushes);
    }
    // Pushing only after the loop keeps a pushed element from landing in a cell that is still to
    // be visited.
    co_await AwaitIfAny(PushAll(*context, std::move(pushes)));
}

}  // namespace quib
