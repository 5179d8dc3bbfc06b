/*
 * Plays a dialogue on the main player and waits for its end; an unset dialogue skips the search
 * for a player and ends the routine at once.
 */
#include "game/flow/DialoguePlayer.h"

#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"

namespace quib {

DialoguePlayer* DialoguePlayer::Main() {
    return World::Current().scenes.FindFirst<DialoguePlayer>();
}

Routine PlayDialogue(DialogueReference dialogue, DialoguePlayer::Skip skip, bool isAtTop) {
    DialoguePlayer* player = dialogue.IsSet() ? DialoguePlayer::Main() : nullptr;
    if (player) co_await AwaitIfAny(player->StartDialogueAndWait(dialogue, skip, isAtTop));
}

}  // namespace quib
