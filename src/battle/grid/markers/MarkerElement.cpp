/*
 * Marks cells by name and finds them again by going through all markers of the battle at each
 * request, so nothing is cached and markers can come and go freely.
 */
#include "battle/grid/markers/MarkerElement.h"

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(MarkerElement)

void MarkerElement::OnAddedToGrid() {
    DummyElement::OnAddedToGrid();
    Check(!markerId.empty(), "MarkerElement: Marker {0} has no id set", LevelNeeds::PlaceOf(*this));
}

std::vector<Ref<MarkerElement>> MarkerElement::GetMarkers(std::string_view markerId) {
    auto markers = Battle().AllOf<MarkerElement>();
    // An empty id matches nothing, even when the caller asks for an empty name.
    std::erase_if(markers, [&](const Ref<MarkerElement>& marker) {
        return marker->markerId.empty() || marker->markerId != markerId;
    });
    return markers;
}

MarkerElement* MarkerElement::GetMarker(std::string_view markerId) {
    const auto markers = GetMarkers(markerId);
    return markers.empty() ? nullptr : markers.front().Get();
}

}  // namespace quib
