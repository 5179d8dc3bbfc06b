/*
 * Asks the battle's music director for another piece when a signal arrives.
 */
#include "battle/elements/triggers/MusicTriggerElement.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/music/BattleMusicDirector.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(MusicTriggerElement)

void MusicTriggerElement::Receive(TriggerSignal& signal) {
    // A switch that goes off sends false and changes nothing, while a stateless sender counts
    // whatever its value.
    if (signal.value || signal.stateless) Trigger();
}

void MusicTriggerElement::Trigger() {
    auto* music = Battleground::Current().Get<BattleMusicDirector>();
    // Without a director or a current chapter the request is dropped.
    if (music && music->CurrentChapter()) music->Change(musicType, immediate);
}

void MusicTriggerElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal, DeathSignal>(*this);
}

}  // namespace quib
