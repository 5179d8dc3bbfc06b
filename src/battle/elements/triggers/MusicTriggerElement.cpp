#include "battle/elements/triggers/MusicTriggerElement.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/music/BattleMusicDirector.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "game/catalog/BattleLevel.h"

namespace quib {

REGISTER_COMPONENT(MusicTriggerElement)

void MusicTriggerElement::Receive(TriggerSignal& signal) {
    if (signal.value || signal.stateless) Trigger();
}

void MusicTriggerElement::Trigger() {
    const Battleground& battle = Battleground::Current();
    auto* music = battle.Get<BattleMusicDirector>();
    if (music && battle.Level() && battle.Level()->chapter) music->Change(musicType, immediate);
}

void MusicTriggerElement::TellNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal, DeathSignal>(*this);
}

}  // namespace quib
