/*
 * Shows and hides the parts of the battle interface, and passes triggered elements on to their
 * buttons. Each late frame compares the wanted elements, the phase and the hold state with what
 * was last shown, and goes through the parts only after a change.
 */
#include "battle/hud/BattleUI.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/hud/ComesAndGoes.h"
#include "battle/hud/buttons/BattleButton.h"
#include "battle/hud/buttons/RefusalLabel.h"
#include "engine/data/Describe.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

REGISTER_COMPONENT(BattleUI)

void BattleUI::OnEnabled() {
    ActiveElements& elements = Battleground::Current().activeElements;
    WhileEnabled(elements.OnTriggered, &BattleUI::Triggered);
    if (auto* input = BattleInputManager::Main()) {
        WhileEnabled(input->OnConfirmHoldBegin, &BattleUI::HoldBegan);
        WhileEnabled(input->OnConfirmHoldEnd, &BattleUI::HoldEnded);
    }
    elements.SetDefault(defaultElements);
    // Applies the state at once, after the default is set, instead of waiting for the next late
    // frame.
    OnLateFrame();
}

void BattleUI::OnLateFrame() {
    const Battleground& battle = Battleground::Current();
    const Moment now{battle.activeElements.Now(), battle.CurrentPhase(), isHeld};
    if (now == shown) return;
    // Stored before the parts are switched; the loop then walks a copy, so changes to the list
    // can't disturb it.
    shown = now;
    for (const Part& part : std::vector(parts))
        if (part.object) ComesAndGoes::Show(*part.object, IsThere(part, now));
}

/// While the player holds to end the turn, there is only what belongs to that.
bool BattleUI::IsThere(const Part& part, const Moment& moment) {
    const bool isEndTurn = part.element == BattleUIElements::EndTurn;
    // All bits of the part's element must be wanted, but EndTurn also stays for DisabledEndTurn.
    const bool isWanted = (moment.wanted & part.element) == part.element ||
                          (isEndTurn && HasAny(moment.wanted, BattleUIElements::DisabledEndTurn));
    // Matters only to parts with whilePlanning: a hold hides them, except EndTurn.
    const bool isPlanning = moment.phase == Phase::PlayerPlanification && (isEndTurn || !moment.isHeld);
    return isWanted && moment.phase != Phase::Other && (isPlanning || !part.whilePlanning);
}

void BattleUI::Refuse(UiRect& control, const std::string& reason) {
    if (refusals) refusals->Say(control, reason);
}

// The first matching part with an object settles it, even if its button can't be used; later ones
// aren't tried.
void BattleUI::Triggered(BattleUIElements element) {
    for (const Part& part : parts) {
        if (part.element != element || !part.object) continue;
        auto* button = part.object->GetInChildren<QuibButton>();
        if (button && button->IsInteractable()) return button->TriggerPerformed();
        if (auto* useless = part.object->GetInChildren<BattleButton>()) useless->RefuseIfUseless();
        return;
    }
}

}  // namespace quib
