/*
 * Remembers the latest value of each direct sender and sends a trigger only when the combined
 * value changes. Initial signals just fill the table, and OnLevelReady then sends the first
 * result.
 */
#include "battle/elements/logic/LogicalTriggerElement.h"

#include <algorithm>

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(LogicalTriggerElement)

void LogicalTriggerElement::OnAddedToGrid() {
    DummyElement::OnAddedToGrid();
    Battle().OnLevelReady(this, &LogicalTriggerElement::OnLevelReady);
}

void LogicalTriggerElement::OnWillRemoveFromGrid() {
    // The battle may already be gone when the element leaves the grid.
    if (GridBattle* battle = GridBattle::Main())
        battle->RetireOnLevelReady(this, &LogicalTriggerElement::OnLevelReady);
    DummyElement::OnWillRemoveFromGrid();
}

void LogicalTriggerElement::OnLevelReady() {
    lastValue = GetValue();
    TriggerSignal signal{{}, lastValue};
    signal.initial = true;
    Signals::SendSignal(*this, signal);
}

bool LogicalTriggerElement::GetValue() const {
    // Needed for And, since all_of is true for an empty list.
    if (triggers.empty()) return false;
    return mode == Mode::And ? std::ranges::all_of(triggers, &Input::value)
                             : std::ranges::any_of(triggers, &Input::value);
}

void LogicalTriggerElement::Receive(TriggerSignal& signal) {
    if (signal.stateless) return;
    // Inputs are told apart by the direct sender, so one that reports again updates its entry.
    const auto known = std::ranges::find(triggers, signal.directSender, &Input::sender);
    if (known == triggers.end())
        triggers.push_back({signal.directSender, signal.value});
    else
        known->value = signal.value;
    // With And and the inputs on and off, the second turning on sends true. In Or mode the same
    // change sends nothing.
    if (signal.initial || GetValue() == lastValue) return;
    lastValue = !lastValue;
    TriggerSignal changed{{.sender = signal.sender ? signal.sender : Ref<CellElement>(this)}, lastValue};
    Signals::SendSignal(*this, changed);
}

void LogicalTriggerElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal>(*this);
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
