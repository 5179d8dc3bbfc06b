/*
 * Runs a visible switch: visits, attacks, phase ends and signals all lead to Trigger, which stores
 * the value, shows the matching objects, sends a signal and switches the linked switches. A
 * stateful switch ignores a value it already has, while a stateless one sends true each time.
 * OnAddedToCell subscribes only to the events that the trigger type needs. The handlers share the
 * visitors list, so that one visit isn't counted twice.
 */
#include "battle/elements/switches/SwitchElement.h"

#include <algorithm>

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SwitchElement)

void SwitchElement::OnEnabled() {
    CellElement::OnEnabled();
    // UpdateSwitchEnabled removes flags from blocking and needs the full set to restore them.
    originalBlocking = blocking;
}

void SwitchElement::OnAddedToCell() {
    CellElement::OnAddedToCell();
    if (trigger == TriggerType::InstantTrigger) stateless = true;
    // A stateless switch has no start value to announce, so it sends nothing here. A
    // StandingButton starts as not pressed whatever initialValue says.
    if (stateless)
        initialValue = true;
    else
        Trigger(trigger != TriggerType::StandingButton && initialValue, true, false);
    if (trigger == TriggerType::StandingToggle || trigger == TriggerType::InstantTrigger) {
        WhileInCell(&Cell::OnBeforeElementAdded, &SwitchElement::BeforeElementAdded);
        WhileInCell(&Cell::OnElementAdded, &SwitchElement::ElementAdded);
        WhileInCell(&Cell::OnElementRemoved, &SwitchElement::ElementRemoved);
    }
    // Those already there count at the next phase end that is checked. An InstantTrigger sends no
    // pulse for them.
    if (trigger == TriggerType::StandingToggle)
        for (const Ref<CellElement>& element : ToPooledList(MainCell()->Elements()))
            if (element) ElementAdded(*MainCell(), *element);
    if (trigger != TriggerType::None && trigger != TriggerType::Attack)
        WhileInCell(Battle().OnBeforePhaseChanged, &SwitchElement::BeforePhaseChanged);
}

// Its value.

SwitchElement::SentSignal SwitchElement::CreateSignal(bool initial, bool canWaitOnCoroutines) {
    auto signal = std::make_shared<TriggerSignal>();
    signal->sender = this;
    signal->stateless = stateless;
    // For a StandingButton, initialValue turns the meaning round. If it is true, pressed gives
    // true != true, so false is sent, and released gives false != true, so true is sent.
    signal->value =
        stateless || (trigger == TriggerType::StandingButton ? switchValue != initialValue : switchValue);
    signal->initial = initial;
    signal->canWaitOnCoroutines = canWaitOnCoroutines;
    return signal;
}

/// An effect that plays once when it is switched on. That of the last time may still be.
static void PlayAgain(const Ref<Object>& effect) {
    Show(effect, false);
    Show(effect, true);
}

SwitchElement::SentSignal SwitchElement::Trigger(bool value, bool initial, bool canWaitOnCoroutines) {
    // A disabled switch still sends its initial signal. The test for an equal value also stops
    // linked switches from calling each other without end.
    if (!initial && (!switchEnabled || (!stateless && value == switchValue))) return nullptr;
    if (!stateless) switchValue = value;
    // With disableAfterUse, UpdateSwitchEnabled shows the state at the end, so the active or
    // inactive object doesn't flash up before the disabled one.
    if (!stateless && (initial || !disableAfterUse)) ShowState();
    if (!initial) PlayAgain(value || stateless ? activateObject : deactivateObject);

    SentSignal signal = CreateSignal(initial, canWaitOnCoroutines);
    Signals::SendSignal(*this, *signal);
    // A stateless switch has no members here, since Receive never adds any to it.
    for (const Ref<ISwitch>& member : ToPooledList(group))
        if (member) member->Switch(switchValue);
    // Comes after the sending, as it is this last use that disables it.
    if (!initial && disableAfterUse) UpdateSwitchEnabled(false);
    return signal;
}

/// Several states may share an object.
void SwitchElement::ShowState() {
    // Being disabled wins over the value. The loop compares objects and not states, so one that
    // also serves the shown state isn't hidden first.
    const Ref<Object>& shown = !switchEnabled ? disabledObject : switchValue ? activeObject : inactiveObject;
    for (const Ref<Object>& object : {inactiveObject, activeObject, disabledObject})
        if (!(object == shown)) Show(object, false);
    Show(shown, true);
}

void SwitchElement::ShowInstantTrigger() {
    if (!switchEnabled) return;
    // Here it is the presence of visitors that decides what is shown, not switchValue.
    Show(activeObject, !visitors.empty());
    Show(inactiveObject, visitors.empty());
}

void SwitchElement::UpdateSwitchEnabled(bool value) {
    switchEnabled = value;
    // A disabled switch loses just the two target flags and keeps the rest of its blocking.
    // Enabling it brings back the set saved in OnEnabled.
    blocking = value ? originalBlocking : blocking & ~(Blocking::Target | Blocking::SubTarget);
    ShowState();
    Show(switchValue ? activateObject : deactivateObject, true);
}

void SwitchElement::Receive(EnableSwitchSignal& signal) {
    if (signal.enable != switchEnabled) UpdateSwitchEnabled(signal.enable);
}

// Links.

void SwitchElement::Receive(TriggerSignal& signal) {
    // Signals from senders that aren't switches have no effect here.
    auto* other = dynamic_cast<ISwitch*>(signal.sender.Get());
    if (!other) return;
    if (!Check(signal.stateless == stateless,
               "Switch group: Cannot create group with stateless and stateful switches"))
        return;
    const bool isKnown = std::ranges::find(group, Ref<ISwitch>(other)) != group.end();
    // A stateless switch passes each pulse on without keeping a link. A stateful one obeys only
    // those it already knows.
    if (stateless || isKnown) {
        Trigger(signal.value, false, false);
        return;
    }
    group.push_back(other);
    // On first contact this switch keeps its own value and imposes it: if it is off and the other
    // sends true, the other is switched off.
    if (signal.value != switchValue) other->Switch(switchValue);
}

void SwitchElement::OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient, bool connected) {
    // A pulse on connection would set the recipient off before anybody has used the switch.
    if (!connected || stateless) return;
    const SentSignal signal = CreateSignal(true, false);
    signal->directSender = this;
    recipient.Receive(*signal);
}

// What triggers it.

bool SwitchElement::IsTriggerElement(const CellElement& element) const {
    return (playerTriggered && element.Is(ElementKind::Player)) ||
           (enemyTriggered && element.Is(ElementKind::Enemy)) ||
           (cubeTriggered && element.Is(ElementKind::SpikeCube));
}

bool SwitchElement::IsNewVisitor(CellElement& element) const {
    return IsTriggerElement(element) && std::ranges::find(visitors, &element) == visitors.end();
}

void SwitchElement::BeforePhaseChanged(Phase from, Phase to) {
    if (trigger == TriggerType::InstantTrigger) return ForgetLostVisitors();
    // The value is settled just before the level starts and when the monsters' phase or the
    // heroes' resolution ends.
    if (to == Phase::LevelStart || from == Phase::Enemies || from == Phase::PlayerResolution) CheckTrigger();
}

void SwitchElement::CheckTrigger() {
    // A StandingButton looks at the cell itself and doesn't use visitors. Somebody who stays gives
    // the same value again, which Trigger drops.
    if (trigger == TriggerType::StandingButton && MainCell()) {
        const auto elements = ToPooledList(MainCell()->Elements());
        Trigger(std::ranges::any_of(elements, [&](const auto& one) { return one && IsTriggerElement(*one); }),
                false, false);
    } else if (trigger == TriggerType::StandingToggle && !visitors.empty()) {
        // Two visitors in one phase still make one flip. Once the list is cleared, someone who
        // stays doesn't flip it again; he must be added to the cell anew.
        Trigger(!switchValue, false, false);
        visitors.clear();
    }
}

/// Some trigger it, but never arrive: it has killed them, or moved them elsewhere.
void SwitchElement::ForgetLostVisitors() {
    std::erase_if(visitors,
                  [&](const Ref<CellElement>& one) { return !one || one->MainCell() != MainCell(); });
    ShowInstantTrigger();
}

/// If it sends the visitor elsewhere, his new way may lead back across it. That doesn't count again.
Routine SwitchElement::BeforeElementAdded(Ref<Cell>, Ref<CellElement> element) {
    if (trigger != TriggerType::InstantTrigger || !element || !IsNewVisitor(*element)) return {};
    // Noted before the pulse, so that ElementAdded finds him known when he arrives and sends no
    // second one.
    visitors.push_back(element);
    ShowInstantTrigger();
    const SentSignal signal = Trigger(true, false, true);
    return signal ? signal->SenderWaitCoroutine() : Routine();
}

void SwitchElement::ElementAdded(Cell&, CellElement& element) {
    if (!IsNewVisitor(element)) return;
    visitors.push_back(&element);
    // A StandingToggle only notes him here and flips in CheckTrigger.
    if (trigger != TriggerType::InstantTrigger) return;
    ShowInstantTrigger();
    Trigger(true, false, false);
}

void SwitchElement::ElementRemoved(Cell&, CellElement& element) {
    // Someone who leaves before the phase ends no longer counts for a StandingToggle, so merely
    // passing through doesn't flip it.
    std::erase(visitors, Ref(&element));
    if (trigger == TriggerType::InstantTrigger) ShowInstantTrigger();
}

GridTraversal::Cost SwitchElement::CalculateTraversingCostInternal(CellElement&, bool) {
    // A switch that is to be attacked can't be walked on.
    return trigger == TriggerType::Attack ? GridTraversal::ImpassableCost : GridTraversal::DefaultCost;
}

DamageResult SwitchElement::ReceiveAttack(ElementAttack attack) {
    const DamageResult result = CellElement::ReceiveAttack(attack);
    // A probe gets the same result as a real attack but must not change the switch. An ignored
    // attack doesn't count either.
    if (result != DamageResult::Ignored && trigger == TriggerType::Attack && !attack.isProbe)
        Trigger(!switchValue, false, false);
    return result;
}

void SwitchElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
