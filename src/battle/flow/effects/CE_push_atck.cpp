/*
 * Goes along the line up to the given distance, hurts or collects what is there, and pushes
 * everything collected at the end.
 */
#include "battle/flow/effects/CE_push_atck.h"

#include "battle/grid/field/Grid.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CE_push_atck)

void CE_push_atck::MarkCell(const DistanceContext& context, glm::ivec2 place) const {
    context.AddMark(place, unpushableDamage, unpushableDamageType);
}

Routine CE_push_atck::Do(std::shared_ptr<DistanceContext> context) {
    Pushes pushes;
    for (int i = 0; i <= context->distance; ++i)
        if (const Cell* cell = context->CellAt(context->CoordsOnLine(i))) {
            context->ShowOneOf(atkFX, context->coords);
            HurtOrCollectPushes(*context, *cell, pushes);
        }
    // Pushing inside the loop could move somebody into a cell still to be visited, where he would
    // be found again.
    co_await AwaitIfAny(PushAll(*context, std::move(pushes)));
}

}  // namespace quib
