/*
 * Turns a hit with Boss damage into a signal and a pressed look, then refuses further hits until a
 * TriggerSignal arms it again. The state that ties this together is switchInteractable:
 * ReceiveAttack tests it, TriggerAndWait clears it and Receive sets it.
 */
#include "battle/enemies/bosses/velloquet/SwitchElementBossSpy.h"

#include "battle/enemies/bosses/SendPulse.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(SwitchElementBossSpy)

void SwitchElementBossSpy::OnEnabled() {
    CellElement::OnEnabled();
    if (startActive) {
        Show(inactiveGO, true);
        Show(activeGO, false);
        Show(disabledGO, false);
    } else {
        switchInteractable = false;
        ShowPressed();
    }
}

void SwitchElementBossSpy::ShowPressed() {
    Show(activateGO, true);
    Show(inactiveGO, false);
    Show(activeGO, true);
}

DamageResult SwitchElementBossSpy::ReceiveAttack(ElementAttack attack) {
    if (!switchInteractable || !HasAny(attack.damageType, DamageType::Boss)) return DamageResult::Ignored;
    const DamageResult result = CellElement::ReceiveAttack(attack);
    // A probe only asks what the hit would do, so it must return before the button is pressed.
    if (WasIgnored(result) || attack.isProbe) return result;
    RoutineHandle reaction = Start(TriggerAndWait());
    // Lets the attacker wait until the reactions to the signal are over.
    if (attack.waitOnCoroutines) attack.waitOnCoroutines->Add(std::move(reaction));
    return result;
}

Routine SwitchElementBossSpy::TriggerAndWait() {
    Routine reactions;
    // With switchDisabled the hit still uses up the armed state, but nothing is sent and the look
    // stays.
    if (!switchDisabled) {
        reactions = SendOn(*this);
        ShowPressed();
    }
    switchInteractable = false;
    co_await AwaitIfAny(std::move(reactions));
}

void SwitchElementBossSpy::Receive(TriggerSignal& signal) {
    if (!Check(signal.value, "false valued signal received for switch spy boss, should not happen.")) return;
    switchInteractable = true;
    Show(activeGO, false);
    Show(inactiveGO, true);
    Show(deactivateGO, true);
}

void SwitchElementBossSpy::ReportNeeds(LevelNeeds& needs) const {
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
