/*
 * Keeps a hidden on/off value and tells its recipients and linked switches when a visitor, another
 * switch or an objective signal changes it. Visits arrive through cell events and either flip the
 * value at once or wait in delayedValue until a phase or the heroes' resolution ends. Both ways
 * lead to Trigger, which drops unchanged values. If somebody can wait, Trigger hands back the
 * signal, and WaitAndDestroy awaits its coroutines before a switch with triggerOnce goes.
 */
#include "battle/elements/switches/InvisibleSwitchElement.h"

#include <algorithm>

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(InvisibleSwitchElement)

void InvisibleSwitchElement::OnAddedToCell() {
    DummyElement::OnAddedToCell();
    // Being initial, this is sent even if the value equals switchValue, so recipients hear a start
    // value of false too.
    Trigger(initialValue, true, false);
    WhileInCell(&Cell::OnElementTraverse, &InvisibleSwitchElement::ElementTraverse);
    WhileInCell(&Cell::OnBeforeElementAdded, &InvisibleSwitchElement::BeforeElementAdded);
    WhileInCell(&Cell::OnElementAdded, &InvisibleSwitchElement::ElementAdded);
    // Whoever is already inside counts as a visitor. With initialValue false and a counting hero
    // there, an immediate switch sends false first and then true.
    for (const Ref<Cell>& cell : AllCells())
        for (const Ref<CellElement>& element : ToPooledList(cell->Elements()))
            if (element) ElementAdded(*cell, *element);
    // With waitResolution, CheckElementTrigger subscribes TriggerAndWait when it is needed
    // instead.
    if (!waitResolution)
        WhileInCell(Battle().OnBeforePhaseChanged, &InvisibleSwitchElement::BeforePhaseChanged);
}

void InvisibleSwitchElement::SendValue(TriggerSignal& signal) {
    signal.sender = this;
    signal.value = switchValue;
    Signals::SendSignal(*this, signal);
    for (const Ref<ISwitch>& member : ToPooledList(group))
        if (member) member->Switch(switchValue);
}

InvisibleSwitchElement::SentSignal InvisibleSwitchElement::Trigger(bool newValue, bool initial,
                                                                   bool canWaitOnCoroutines) {
    // This ends the echo between linked switches: A sets B, B calls A back with the value A
    // already has, and A stops here.
    if (!initial && newValue == switchValue) return nullptr;
    // Set before sending, so calls that come back see the new value and no older visit is left
    // pending.
    delayedValue = switchValue = newValue;
    auto signal = std::make_shared<TriggerSignal>();
    signal->initial = initial;
    signal->canWaitOnCoroutines = canWaitOnCoroutines;
    SendValue(*signal);
    // If the caller can wait, the switch must outlive the coroutines of its signal, so
    // WaitAndDestroy does this later.
    if (triggerOnce && !initial && !canWaitOnCoroutines) DestroySwitches();
    return signal;
}

Routine InvisibleSwitchElement::WaitAndDestroy(SentSignal signal) {
    co_await AwaitIfAny(signal->SenderWaitCoroutine());
    if (triggerOnce) DestroySwitches();
}

void InvisibleSwitchElement::DestroySwitches() {
    // Only invisible members go; a visible switch in the group stays. Its own owner comes last,
    // after the loop has finished with the group.
    for (const Ref<ISwitch>& member : ToPooledList(group))
        if (auto* invisible = dynamic_cast<InvisibleSwitchElement*>(member.Get()))
            invisible->Owner().Destroy();
    Owner().Destroy();
}

// What triggers it.

bool InvisibleSwitchElement::IsTriggerElement(const CellElement& element) const {
    return (playerTriggered && element.Is(ElementKind::Player)) ||
           (enemyTriggered && element.Is(ElementKind::Enemy));
}

void InvisibleSwitchElement::CheckElementTrigger(const CellElement& element) {
    if (!IsTriggerElement(element)) return;
    if (!triggerAtEndOfPhase) {
        Trigger(!switchValue, false, false);
        return;
    }
    // Taken from switchValue and not from delayedValue, so three visitors to a switch that is off
    // all ask for on, and it flips once.
    delayedValue = !switchValue;
    if (!waitResolution) return;
    // Removing the old subscription first keeps it at one, however many visitors come.
    Battle().OnAfterPlayerResolution.Unsubscribe(this, &InvisibleSwitchElement::TriggerAndWait);
    WhileInCell(Battle().OnAfterPlayerResolution, &InvisibleSwitchElement::TriggerAndWait);
}

void InvisibleSwitchElement::ElementTraverse(Cell&, CellElement& element) {
    CheckElementTrigger(element);
}

void InvisibleSwitchElement::ElementAdded(Cell&, CellElement& element) {
    // BeforeElementAdded has already flipped it for this visitor. Without this check his arrival
    // would flip it back.
    if (instantTrigger && std::erase(earlyProcessed, element.Id()) > 0) return;
    CheckElementTrigger(element);
}

Routine InvisibleSwitchElement::BeforeElementAdded(Ref<Cell>, Ref<CellElement> element) {
    if (!instantTrigger || !element || !IsTriggerElement(*element)) return {};
    earlyProcessed.push_back(element.Id());
    SentSignal signal = Trigger(!switchValue, false, true);
    return signal ? WaitAndDestroy(std::move(signal)) : Routine();
}

void InvisibleSwitchElement::BeforePhaseChanged(Phase from, Phase) {
    const bool isHeroes = playerTriggered && (from == Phase::LevelStart || from == Phase::PlayerResolution);
    // Without a visit delayedValue equals switchValue, so Trigger does nothing.
    if (isHeroes || (enemyTriggered && from == Phase::Enemies)) Trigger(delayedValue, false, false);
}

Routine InvisibleSwitchElement::TriggerAndWait() {
    // Serves one resolution; the next visitor subscribes it again.
    Battle().OnAfterPlayerResolution.Unsubscribe(this, &InvisibleSwitchElement::TriggerAndWait);
    if (SentSignal signal = Trigger(delayedValue, false, true)) co_await WaitAndDestroy(std::move(signal));
}

// Links.

void InvisibleSwitchElement::Receive(TriggerSignal& signal) {
    auto* other = dynamic_cast<ISwitch*>(signal.sender.Get());
    if (!other) {
        Trigger(signal.value, false, false);
        return;
    }
    // The first signal from a switch only links the two. Its value isn't taken over: if this one
    // is on and the other sends off, the other is switched on. Later signals from it do set the
    // value.
    if (std::ranges::find(group, Ref<ISwitch>(other)) == group.end()) {
        group.push_back(other);
        if (signal.value != switchValue) other->Switch(switchValue);
        return;
    }
    // The sender then also waits for those whom this switch has set off.
    if (SentSignal mine = Trigger(signal.value, false, signal.canWaitOnCoroutines);
        mine && signal.canWaitOnCoroutines)
        signal.WaitOnCoroutine(Start(WaitAndDestroy(std::move(mine))));
}

void InvisibleSwitchElement::OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient,
                                                  bool connected) {
    if (!connected) return;
    // Goes to the new recipient alone. If that is a switch, this is also the signal that links it.
    TriggerSignal signal{{.sender = this, .directSender = this}, switchValue};
    signal.initial = true;
    recipient.Receive(signal);
}

void InvisibleSwitchElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Recipient<TriggerSignal>(*this);
    needs.Require(playerTriggered || enemyTriggered || needs.HasSender<TriggerSignal>(*this),
                  "nobody counts for it");
}

}  // namespace quib
