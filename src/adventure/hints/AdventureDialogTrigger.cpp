/*
 * Plays a dialogue when the player's character enters the trigger. If it has an identifier, a flag
 * in the saved game makes it happen only once: OnOverlapBegun sets the flag and destroys the
 * object, and SaveLoaded destroys it if the flag is already there. Speak is static and works on
 * copies, so it needs nothing of the trigger while it runs.
 */
#include "adventure/hints/AdventureDialogTrigger.h"

#include "adventure/house/House.h"
#include "adventure/house/InputLock.h"
#include "adventure/walking/AdventureCharacter.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/flow/DialoguePlayer.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(AdventureDialogTrigger)

void AdventureDialogTrigger::OnEnabled() {
    if (triggerOnceIdentifier.empty()) return;
    SaveKeeper& saves = SaveKeeper::Current();
    WhileEnabled(saves.OnLoaded, &AdventureDialogTrigger::SaveLoaded);
    // A save that is already loaded is checked at once, besides those that are loaded later.
    if (GameSave* save = saves.Save()) SaveLoaded(*save);
}

void AdventureDialogTrigger::SaveLoaded(GameSave& save) {
    if (save.GetAdventureFlag(IdentifierPrefix + triggerOnceIdentifier)) Owner().Destroy();
}

void AdventureDialogTrigger::OnOverlapBegun(Collider& other) {
    if (!House::WalkerWith(other)) return;
    // Runs on the house: the trigger may be destroyed before the dialogue ends.
    House::Main()->Start(Speak(dialogue, faceDirection, returnTo));
    if (triggerOnceIdentifier.empty()) return;
    GameSave* save = SaveKeeper::Current().Save();
    // Set as the dialogue starts, not when it ends, so breaking it off doesn't bring it back in
    // this save.
    if (save) save->SetAdventureFlag(IdentifierPrefix + triggerOnceIdentifier);
    Owner().Destroy();
}

Routine AdventureDialogTrigger::Speak(DialogueReference dialogue, FaceDirection faceDirection,
                                      Ref<Object> returnTo) {
    const Ref<AdventureCharacter> walker = AdventureCharacter::Main();
    walker->WalkStop();
    // Held until the routine ends, so the player can't steer during the walk back either.
    const InputLock lock;
    if (faceDirection != FaceDirection::None) walker->SetFaceAngle(FaceDirectionToAngle(faceDirection));
    co_await PlayDialogue(dialogue, DialoguePlayer::Skip::Allowed);
    // Both are checked after the dialogue, because either object may have gone in the meantime.
    if (returnTo && walker)
        co_await AwaitIfAny(walker->WalkTo(returnTo->transform.WorldPosition(), FaceDirection::None, true));
}

}  // namespace quib
