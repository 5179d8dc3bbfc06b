/*
 * Registers the trigger as a component and reports that its signal needs a recipient in the level.
 */
#include "battle/enemies/bosses/InvisibleBossPhaseTrigger.h"

#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(InvisibleBossPhaseTrigger)

void InvisibleBossPhaseTrigger::ReportNeeds(LevelNeeds& needs) const {
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
