#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Shows and hides something when a signal says so.
class ToggleVisibleElement : public CellElement, public ISignalRecipient<TriggerSignal> {
public:
    ElementKind Kinds() const override { return ElementKind::IgnoresGlitch; }
    void Receive(TriggerSignal& signal) override;
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser,
                                                        bool willStopInCell) override {
        return traversable ? GridTraversal::DefaultCost
                           : CellElement::CalculateTraversingCostInternal(traverser, willStopInCell);
    }

    Ref<Object> toggleVisible;
    bool visibleWhenDisabled = false;  // it shows for off, and hides for on
    bool traversable = true;

protected:
    void OnAddedToGrid() override;

private:
    BOOST_DESCRIBE_CLASS(ToggleVisibleElement, (CellElement),
                         (toggleVisible, visibleWhenDisabled, traversable), (), ())
};

}  // namespace quib
