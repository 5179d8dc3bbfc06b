#include "battle/enemies/bosses/wispwane/SwitchElementBossGhost.h"

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SwitchElementBossGhost)

static void Show(const Ref<Object>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}

void SwitchElementBossGhost::OnEnabled() {
    CellElement::OnEnabled();
    Show(inactiveObject, true);
    Show(activeObject, false);
    Show(disabledObject, false);
}

void SwitchElementBossGhost::OnStruck(const ElementAttack&, DamageResult) {
    if (switchInteractable)
        Battle().OnAfterPlayerResolution.Subscribe(this, &SwitchElementBossGhost::TriggerAndWait);
}

Routine SwitchElementBossGhost::TriggerAndWait() {
    Battle().OnAfterPlayerResolution.Unsubscribe(this, &SwitchElementBossGhost::TriggerAndWait);
    Routine answer = Trigger(true);
    switchInteractable = false;
    return answer;
}

Routine SwitchElementBossGhost::Trigger(bool value) {
    if (switchDisabled || value == switchValue) return {};
    switchValue = value;
    TriggerSignal signal{{.sender = this}, value};
    signal.canWaitOnCoroutines = true;
    Signals::SendSignal(*this, signal);
    Show(value ? activateObject : deactivateObject, true);
    Show(inactiveObject, !value);
    Show(activeObject, value);
    return signal.SenderWaitCoroutine();
}

void SwitchElementBossGhost::Receive(TriggerSignal& signal) {
    if (signal.value) {
        switchDisabled = true;
        Show(disabledObject, true);
        Show(inactiveObject, false);
        Show(activeObject, false);
        return;
    }
    switchInteractable = true;
    Switch(false);
    Show(activeObject, false);
    Show(inactiveObject, true);
    Show(deactivateObject, true);
}

void SwitchElementBossGhost::TellNeeds(LevelNeeds& needs) const {
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
