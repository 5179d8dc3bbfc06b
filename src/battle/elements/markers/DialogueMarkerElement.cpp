/*
 * Keeps the marker registered in DialogueMarkers while it is on the grid: it registers after the
 * base class is added and unregisters before the base class is removed.
 */
#include "battle/elements/markers/DialogueMarkerElement.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(DialogueMarkerElement)

void DialogueMarkerElement::OnAddedToGrid() {
    DummyElement::OnAddedToGrid();
    DialogueMarkers::Current().Register(*this);
}

void DialogueMarkerElement::OnWillRemoveFromGrid() {
    DialogueMarkers::Current().Unregister(*this);
    DummyElement::OnWillRemoveFromGrid();
}

}  // namespace quib
