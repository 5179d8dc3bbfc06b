/*
 * Ends a chain of objectives: Reach, which the graph calls for a reached objective linked here,
 * sends an effect signal carrying true, and leaving the grid sends one carrying false before the
 * base class cleans up.
 */
#include "battle/elements/objectives/ObjectiveFinalElement.h"

#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ObjectiveFinalElement)

void ObjectiveFinalElement::Reach() {
    ObjectiveEffectSignal signal{{.sender = this}, true};
    Signals::SendSignal(*this, signal);
}

void ObjectiveFinalElement::OnWillRemoveFromGrid() {
    ObjectiveEffectSignal signal{{.sender = this}, false};
    Signals::SendSignal(*this, signal);
    DummyElement::OnWillRemoveFromGrid();
}

void ObjectiveFinalElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<ObjectiveSignal>(*this);
}

}  // namespace quib
