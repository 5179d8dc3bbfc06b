/*
 * Enters the marker in the house's registry when it is enabled and takes it out when disabled, so
 * that GetMarker can look it up by id.
 */
#include "adventure/camera/AdventureDialogueMarker.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(AdventureDialogueMarker)

IDialogueMarker* AdventureDialogueMarker::GetMarker(std::string_view id) {
    return DialogueMarkers::OfHouse().GetMarker(id);
}

void AdventureDialogueMarker::OnEnabled() {
    DialogueMarkers::OfHouse().Register(*this);
}

void AdventureDialogueMarker::OnDisabled() {
    DialogueMarkers::OfHouse().Unregister(*this);
}

}  // namespace quib
