/*
 * Replaces the walker's step sound with that of the grid's floor and raises dust in the walker's
 * cell; other sounds pass unchanged.
 */
#include "battle/grid/rendering/Footsteps.h"

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/rendering/GridFloor.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(Footsteps)

void Footsteps::TriggerSound(SoundDef* sound) {
    const auto* walker = Get<CellElement>();
    Grid* grid = walker ? walker->CurrentGrid() : nullptr;
    const auto* floor = grid ? grid->Get<GridFloor>() : nullptr;
    const bool isStep = sound && steps == sound;
    if (isStep && floor && floor->dust) grid->InstantiateInCell(*floor->dust, walker->MainCell()->coords);
    // On a floor without a step sound of its own, the walker's is kept.
    AnimationEvents::TriggerSound(isStep && floor && floor->steps ? floor->steps.Get() : sound);
}

}  // namespace quib
