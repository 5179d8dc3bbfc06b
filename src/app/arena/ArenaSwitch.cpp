/*
 * Works out from the elements in its cell whether it is pressed, and sends a signal when that
 * changes. Arrivals and departures share one handler, which looks at the whole cell anew.
 */
#include "app/arena/ArenaSwitch.h"

#include <algorithm>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ArenaSwitch)

void ArenaSwitch::OnAddedToCell() {
    DummyElement::OnAddedToCell();
    WhileInCell(&Cell::OnElementAdded, &ArenaSwitch::SomebodyCameOrWent);
    WhileInCell(&Cell::OnElementRemoved, &ArenaSwitch::SomebodyCameOrWent);
}

void ArenaSwitch::OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient, bool connected) {
    if (!connected) return;
    // Whoever connects learns the present state at once, marked as initial, instead of waiting for
    // the next change.
    TriggerSignal signal{{.sender = this, .directSender = this}, isOn};
    signal.initial = true;
    recipient.Receive(signal);
}

void ArenaSwitch::SomebodyCameOrWent(Cell& cell, CellElement&) {
    const bool isPressed = std::ranges::any_of(cell.Elements(), [](const Ref<CellElement>& element) {
        return dynamic_cast<const MovingElement*>(element.Get()) != nullptr;
    });
    // When a second mover comes, or one of two leaves, the state stays and nothing is sent.
    if (std::exchange(isOn, isPressed) == isPressed) return;
    if (Animation()) Animation()->ChangeIdle(isOn ? on : off);
    TriggerSignal signal{{.sender = this}, isOn};
    Signals::SendSignal(*this, signal);
}

}  // namespace quib
