/*
 * Keeps two separate sets of dialogue markers in the current world and finds them by id. A marker
 * enters with Register and leaves with Unregister, under the id it reports at that moment, so its
 * id must not change in between.
 */
#include "game/flow/DialogueMarkers.h"

#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {

DialogueMarkers& DialogueMarkers::Current() {
    struct Markers : WorldPart, DialogueMarkers {};
    return World::Current().Part<Markers>();
}

DialogueMarkers& DialogueMarkers::OfHouse() {
    struct HouseMarkers : WorldPart, DialogueMarkers {};
    return World::Current().Part<HouseMarkers>();
}

static std::string NameOfMarker(const IDialogueMarker* marker) {
    const auto* component = dynamic_cast<const Component*>(marker);
    return component ? component->Owner().Path() : "none";
}

void DialogueMarkers::Register(IDialogueMarker& marker) {
    const std::string& id = marker.MarkerId();
    if (!Check(!id.empty(), "MarkerElement: Marker {0} has no id set", NameOfMarker(&marker))) return;
    // For a new id this makes an empty entry, which is why `known` is tested before the
    // comparison. Registering the same marker twice gives no warning.
    Ref<IDialogueMarker>& known = markers[id];
    if (known && known != &marker)
        LogWarning("MarkerElement: Marker with id {0} already exists, overwriting it ({1} and {2})", id,
                   NameOfMarker(known.Get()), NameOfMarker(&marker));
    known = &marker;
}

void DialogueMarkers::Unregister(IDialogueMarker& marker) {
    const auto known = markers.find(marker.MarkerId());
    // If B has replaced A under one id, A's later call finds B here and leaves the entry alone.
    if (known != markers.end() && known->second == &marker) markers.erase(known);
}

IDialogueMarker* DialogueMarkers::GetMarker(std::string_view id) const {
    const auto known = markers.find(id);
    return known == markers.end() ? nullptr : known->second.Get();
}

}  // namespace quib
