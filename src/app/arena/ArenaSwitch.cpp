#include "app/arena/ArenaSwitch.h"

#include <algorithm>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ArenaSwitch)

void ArenaSwitch::OnAddedToCell() {
    DummyElement::OnAddedToCell();
    MainCell()->OnElementAdded.Subscribe(this, &ArenaSwitch::SomebodyCameOrWent);
    MainCell()->OnElementRemoved.Subscribe(this, &ArenaSwitch::SomebodyCameOrWent);
}

void ArenaSwitch::OnWillRemoveFromCell() {
    MainCell()->OnElementAdded.Unsubscribe(this, &ArenaSwitch::SomebodyCameOrWent);
    MainCell()->OnElementRemoved.Unsubscribe(this, &ArenaSwitch::SomebodyCameOrWent);
    DummyElement::OnWillRemoveFromCell();
}

void ArenaSwitch::OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient, bool connected) {
    if (!connected) return;
    TriggerSignal signal{{.sender = this, .directSender = this}, isOn};
    signal.initial = true;
    recipient.Receive(signal);
}

void ArenaSwitch::SomebodyCameOrWent(Cell& cell, CellElement&) {
    const bool isPressed = std::ranges::any_of(cell.Elements(), [](const Ref<CellElement>& element) {
        return dynamic_cast<const MovingElement*>(element.Get()) != nullptr;
    });
    if (std::exchange(isOn, isPressed) == isPressed) return;
    if (Animation()) Animation()->ChangeIdle(isOn ? on : off);
    TriggerSignal signal{{.sender = this}, isOn};
    Signals::SendSignal(*this, signal);
}

}  // namespace quib
