#include "battle/elements/logic/EnableSwitchElement.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(EnableSwitchElement)

void EnableSwitchElement::Receive(TriggerSignal& signal) {
    if (signal.initial || !signal.value) return;
    EnableSwitchSignal enable{{.sender = signal.sender ? signal.sender : Ref<CellElement>(this)},
                              enableSwitch};
    Signals::SendSignal(*this, enable);
}

}  // namespace quib
