/*
 * Declares a cell element that turns the presence of movers in its cell into an on or off state
 * for connected recipients.
 */
#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/modules/AnimationPair.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Is on while somebody or something stands on it.
class ArenaSwitch : public DummyElement, public ISignalSender<TriggerSignal> {
public:
    bool IsOn() const { return isOn; }

    AnimationPair on, off;

protected:
    void OnAddedToCell() override;
    void OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient, bool connected) override;

private:
    // Handles both events, so the cell's contents decide and not the element passed.
    void SomebodyCameOrWent(Cell& cell, CellElement&);

    bool isOn = false;

    BOOST_DESCRIBE_CLASS(ArenaSwitch, (DummyElement), (on, off), (), ())
};

}  // namespace quib
