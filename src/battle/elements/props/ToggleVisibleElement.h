/*
 * Declares an element that shows or hides another object on a signal, while its own cell can stay
 * open to walkers. The object's active state is the only record of what is shown.
 */
#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Shows or hides an object by signal.
class ToggleVisibleElement : public CellElement, public ISignalRecipient<TriggerSignal> {
public:
    ElementKind Kinds() const override { return ElementKind::IgnoresGlitch; }
    void Receive(TriggerSignal& signal) override;
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser,
                                                        bool willStopInCell) override {
        // The cost doesn't depend on whether the object is visible.
        return traversable ? GridTraversal::DefaultCost
                           : CellElement::CalculateTraversingCostInternal(traverser, willStopInCell);
    }

    // If unset, signals have no effect.
    Ref<Object> toggleVisible;
    bool visibleWhenDisabled = false;  // visible while off, hidden while on
    bool traversable = true;

protected:
    void OnAddedToGrid() override;

private:
    BOOST_DESCRIBE_CLASS(ToggleVisibleElement, (CellElement),
                         (toggleVisible, visibleWhenDisabled, traversable), (), ())
};

}  // namespace quib
