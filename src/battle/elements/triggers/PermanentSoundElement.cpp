/*
 * Hands a sound to the audio manager, and keeps no hold on it afterwards. If it is to start with
 * the level, it registers for the moment the level is ready and takes that back on removal.
 * Signals lead to the same Trigger, whatever triggerOnStart says.
 */
#include "battle/elements/triggers/PermanentSoundElement.h"

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "presentation/audio/AudioManager.h"

namespace quib {

REGISTER_COMPONENT(PermanentSoundElement)

static std::string PathOfSound(const Ref<SoundDef>& sound) {
    // An unset sound or one without a known path gives an empty text, so both can be logged.
    const std::string* path = sound ? World::Current().assets.PathOf(*sound) : nullptr;
    return path ? *path : "";
}

void PermanentSoundElement::OnAddedToGrid() {
    DummyElement::OnAddedToGrid();
    if (!triggerOnStart) return;
    LogInfo("PermanentSoundElement {0} OnAddedToGrid", PathOfSound(sound));
    Battle().OnLevelReady(this, &PermanentSoundElement::LevelReady);
}

void PermanentSoundElement::OnWillRemoveFromGrid() {
    // The battle may be gone before its elements, in which case there is nothing to retire from.
    if (GridBattle* battle = GridBattle::Main())
        battle->RetireOnLevelReady(this, &PermanentSoundElement::LevelReady);
    DummyElement::OnWillRemoveFromGrid();
}

void PermanentSoundElement::LevelReady() {
    LogInfo("PermanentSoundElement {0} OnLevelReady", PathOfSound(sound));
    Trigger();
}

void PermanentSoundElement::Receive(TriggerSignal& signal) {
    if (signal.value || signal.stateless) Trigger();
}

void PermanentSoundElement::Trigger() {
    AudioManager::Instance()->PlayPermanentSound(sound.Get());
}

void PermanentSoundElement::ReportNeeds(LevelNeeds& needs) const {
    // An element that starts by itself has no need of a sender.
    if (!triggerOnStart) needs.Sender<TriggerSignal, DeathSignal>(*this);
    needs.Require(bool(sound), "it has no sound");
}

}  // namespace quib
