#include "battle/elements/triggers/PermanentSoundElement.h"

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "presentation/audio/AudioManager.h"

namespace quib {

REGISTER_COMPONENT(PermanentSoundElement)

void PermanentSoundElement::OnAddedToGrid() {
    DummyElement::OnAddedToGrid();
    if (triggerOnStart) Battle().OnLevelReady(this, &PermanentSoundElement::Trigger);
}

void PermanentSoundElement::OnWillRemoveFromGrid() {
    if (GridBattle* battle = GridBattle::Main())
        battle->RetireOnLevelReady(this, &PermanentSoundElement::Trigger);
    DummyElement::OnWillRemoveFromGrid();
}

void PermanentSoundElement::Receive(TriggerSignal& signal) {
    if (signal.value || signal.stateless) Trigger();
}

void PermanentSoundElement::Trigger() {
    AudioManager::Instance()->PlayPermanentSound(sound.Get());
}

void PermanentSoundElement::TellNeeds(LevelNeeds& needs) const {
    if (!triggerOnStart) needs.Sender<TriggerSignal, DeathSignal>(*this);
    needs.That(bool(sound), "it has no sound");
}

}  // namespace quib
