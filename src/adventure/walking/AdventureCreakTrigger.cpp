#include "adventure/walking/AdventureCreakTrigger.h"

#include "adventure/Adventurer.h"
#include "engine/data/Describe.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_COMPONENT(AdventureCreakTrigger)

void AdventureCreakTrigger::OnFirstFrame() {
    if (!creaks || !creaks->HasEnabledItems()) SetEnabled(false);
}

void AdventureCreakTrigger::OnOverlapBegun(Collider& other) {
    if (AdventureCharacter* walker = Adventurer::WalkerWith(other))
        walker->QueueStepTriggeredSound(creaks.Get(), timeout);
}

}  // namespace quib
