#pragma once

#include "battle/grid/elements/CellElement.h"
#include "battle/grid/modules/AnimationPair.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Opens and closes on signals. Whoever stands in it when it closes has to go.
class ArenaDoor : public CellElement, public ISignalRecipient<TriggerSignal> {
public:
    ElementKind Kinds() const override { return ElementKind::Door; }

    bool IsOpen() const { return isOpen; }
    void SetOpen(bool value);
    void Receive(TriggerSignal& signal) override { SetOpen(signal.stateless ? !isOpen : signal.value); }

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    Blocking BlockingForElement(CellElement& element, DamageType damageType) override;

    AnimationPair open, closed;

private:
    bool isOpen = false;

    BOOST_DESCRIBE_CLASS(ArenaDoor, (CellElement), (open, closed), (), ())
};

}  // namespace quib
