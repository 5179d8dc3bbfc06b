/*
 * Runs the end of the game as a chain of conditions: requirements, a yes in the dialogue, a comic
 * that reports success, then the credits. A failed condition ends the routine with nothing saved,
 * so the player can try again.
 */
#include "adventure/interactions/EndingInteraction.h"

#include "adventure/house/InputLock.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/ComicPlayer.h"
#include "game/save/SaveKeeper.h"
#include "story/credits/CreditsManager.h"

namespace quib {

REGISTER_COMPONENT(EndingInteraction)

Routine EndingInteraction::Interact() {
    if (!GameProgression::AreRequirementsMet(requirements)) co_return;
    const InputLock lock;
    co_await AwaitIfAny(PlayDialogue(asks, DialoguePlayer::Skip::Refused));
    const DialoguePlayer* dialogues = DialoguePlayer::Main();
    // A dialogue that ends without an answer counts as a no here.
    if (!dialogues || dialogues->DialogReturnValue() != true) co_return;
    if (!co_await AwaitIfAny(PlayComic(Assets::Get<Object>(comic)))) co_return;
    // The player may close the game during the credits, and shouldn't have to fly again.
    GameSave* save = SaveKeeper::Current().Save();
    // A return to something other than a room leaves the continue point as it was.
    if (save && returnTo.load == GameLoadReference::LoadType::Room)
        save->SetContinuePoint(returnTo.ToSaveReference());
    CreditsManager::Play(returnTo);
}

}  // namespace quib
