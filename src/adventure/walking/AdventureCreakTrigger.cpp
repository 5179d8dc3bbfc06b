/*
 * Hands its creaks to an AdventureCharacter that enters the trigger; the character plays them with
 * its next step, unless the timeout has passed by then.
 */
#include "adventure/walking/AdventureCreakTrigger.h"

#include "adventure/house/House.h"
#include "adventure/walking/AdventureCharacter.h"
#include "engine/data/Describe.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_COMPONENT(AdventureCreakTrigger)

void AdventureCreakTrigger::OnFirstFrame() {
    if (!creaks || !creaks->HasEnabledItems()) SetEnabled(false);
}

void AdventureCreakTrigger::OnOverlapBegun(Collider& other) {
    if (auto* walker = dynamic_cast<AdventureCharacter*>(House::WalkerWith(other)))
        walker->QueueStepTriggeredSound(creaks.Get(), timeout);
}

}  // namespace quib
