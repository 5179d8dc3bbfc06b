/*
 * Strikes a line with a pause after each cell and pushes at the end what it has collected. Since
 * time passes in between, it looks again before each cell whether the attacker is still on the
 * grid.
 */
#include "battle/flow/effects/CE_Vorn_assist.h"

#include "battle/grid/field/Cell.h"
#include "battle/grid/field/GridTraversal.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CE_Vorn_assist)

void CE_Vorn_assist::MarkCell(const DistanceContext& context, glm::ivec2 place) const {
    context.AddAssistMark(place, damageType);
}

Routine CE_Vorn_assist::Do(std::shared_ptr<DistanceContext> context) {
    // The distance below needs his main cell.
    if (!context->IsAttackerOnGrid()) co_return;
    const int away = GridTraversal::ManhattanDistance(context->element->MainCell()->coords, context->coords);
    // A line that begins next to him starts at once. With a stagger of 0.1 and a start 3 cells
    // away it waits 0.2 seconds.
    if (away > 1) co_await Wait::ForSeconds(stagger * float(away - 1));
    Pushes pushes;
    for (int i = 0; i <= context->distance && context->IsAttackerOnGrid(); ++i)
        if (const Cell* cell = context->CellAt(context->CoordsOnLine(i))) {
            HurtOrCollectPushes(*context, *cell, pushes);
            if (stagger > 0) co_await Wait::ForSeconds(stagger);
        }
    // If he has left the grid on the way, what was found until then is still pushed.
    co_await AwaitIfAny(PushAll(*context, std::move(pushes)));
}

}  // namespace quib
