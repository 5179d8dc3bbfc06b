#include "adventure/camera/AdventureDialogueMarker.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(AdventureDialogueMarker)

namespace {

struct AdventureMarkers : WorldPart, DialogueMarkers {};

AdventureMarkers& Markers() {
    return World::Current().Part<AdventureMarkers>();
}

}  // namespace

IDialogueMarker* AdventureDialogueMarker::GetMarker(std::string_view id) {
    return Markers().DialogueMarkers::GetMarker(id);
}

void AdventureDialogueMarker::OnEnabled() {
    Markers().Register(*this);
}

void AdventureDialogueMarker::OnDisabled() {
    Markers().Unregister(*this);
}

}  // namespace quib
