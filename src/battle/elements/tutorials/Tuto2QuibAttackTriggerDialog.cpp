/*
 * Starts a dialogue after Quib's first attack that has a target, then destroys its own object. It
 * subscribes in two steps: to the phases when enabled, and to his attacks once the level starts.
 */
#include "battle/elements/tutorials/Tuto2QuibAttackTriggerDialog.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/patterns/ActionPatternContext.h"
#include "engine/data/Describe.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

REGISTER_COMPONENT(Tuto2QuibAttackTriggerDialog)

void Tuto2QuibAttackTriggerDialog::OnEnabled() {
    WhileEnabled(Battle().OnPhaseChanged, &Tuto2QuibAttackTriggerDialog::PhaseChanged);
}

void Tuto2QuibAttackTriggerDialog::PhaseChanged(Phase, Phase to) {
    PlayerElement* quib = Battleground::Current().QuibPlayer();
    // He is looked up at this point, and without him the element stays idle.
    if (to == Phase::LevelStart && quib)
        WhileEnabled(quib->AfterAttack, &Tuto2QuibAttackTriggerDialog::QuibAfterAttackCheck);
}

/// The level runs the dialogue, as this element is gone before it ends.
void Tuto2QuibAttackTriggerDialog::QuibAfterAttackCheck(
    PlayerElement&, const std::shared_ptr<ActionPattern::Context>& attack) {
    if (!attack || !attack->HasTarget()) return;
    Battleground::Current().Run()->Start(PlayDialogue(dialogueReference, DialoguePlayer::Skip::Allowed));
    // Ends the subscriptions, so that another attack can't start the dialogue a second time.
    SetEnabled(false);
    Owner().Destroy();
}

}  // namespace quib
