/*
 * Sets the object's visibility at the start and on each signal.
 */
#include "battle/elements/props/ToggleVisibleElement.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(ToggleVisibleElement)

void ToggleVisibleElement::OnAddedToGrid() {
    CellElement::OnAddedToGrid();
    if (toggleVisible) toggleVisible->SetActive(visibleWhenDisabled);
}

void ToggleVisibleElement::Receive(TriggerSignal& signal) {
    if (!toggleVisible) return;
    // With visibleWhenDisabled, a value of true hides the object and false shows it; a pulse flips
    // what is shown now.
    toggleVisible->SetActive(signal.stateless ? !toggleVisible->IsActive()
                                              : signal.value != visibleWhenDisabled);
}

}  // namespace quib
