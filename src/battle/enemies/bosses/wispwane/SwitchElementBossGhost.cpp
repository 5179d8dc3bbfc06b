/*
 * Turns a blow into one delayed signal: OnStruck books TriggerAndWait for the end of the heroes'
 * turn, and that sends `true` through Trigger. A received signal either arms the bell again or
 * shuts it off, and the objects shown follow the state.
 */
#include "battle/enemies/bosses/wispwane/SwitchElementBossGhost.h"

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SwitchElementBossGhost)

void SwitchElementBossGhost::OnEnabled() {
    CellElement::OnEnabled();
    Show(inactiveGO, true);
    Show(activeGO, false);
    Show(disabledGO, false);
}

void SwitchElementBossGhost::OnStruck(const ElementAttack&, DamageResult) {
    if (switchInteractable)
        Battle().OnAfterPlayerResolution.Subscribe(this, &SwitchElementBossGhost::TriggerAndWait);
}

// Unsubscribes first, so one blow doesn't ring again on later turns. The returned routine lets the
// battle wait for the reactions.
Routine SwitchElementBossGhost::TriggerAndWait() {
    Battle().OnAfterPlayerResolution.Unsubscribe(this, &SwitchElementBossGhost::TriggerAndWait);
    Routine answer = Trigger(true);
    switchInteractable = false;
    return answer;
}

Routine SwitchElementBossGhost::Trigger(bool value) {
    // A value that is already set sends nothing, so a bell that has rung stays silent until it
    // gets `false`.
    if (switchDisabled || value == switchValue) return {};
    switchValue = value;
    TriggerSignal signal{{.sender = this}, value};
    signal.canWaitOnCoroutines = true;
    Signals::SendSignal(*this, signal);
    Show(value ? activateGO : deactivateGO, true);
    Show(inactiveGO, !value);
    Show(activeGO, value);
    return signal.SenderWaitCoroutine();
}

void SwitchElementBossGhost::Receive(TriggerSignal& signal) {
    if (signal.value) {
        switchDisabled = true;
        Show(disabledGO, true);
        Show(activeGO, false);
        return;
    }
    switchInteractable = true;
    // Sends `false` on if the bell had rung. If it hadn't, Trigger returns early, which is why the
    // objects are also set here.
    Switch(false);
    Show(activeGO, false);
    Show(inactiveGO, true);
    Show(deactivateGO, true);
}

void SwitchElementBossGhost::ReportNeeds(LevelNeeds& needs) const {
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
