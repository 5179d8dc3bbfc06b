/*
 * Turns two named corner markers into a rectangle of cells. Each request searches the markers
 * again, once for each corner, and reads the corner's main cell. The caller decides whether a
 * missing corner is an error, while a duplicate one is logged in any case.
 */
#include "battle/grid/markers/RegionMarkerElement.h"

#include <glm/common.hpp>

#include "battle/grid/field/Cell.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(RegionMarkerElement)

/// If there are several, logs an error and returns the last one.
static const Cell* FindCorner(std::string_view markerId, RegionMarkerElement::RegionBound bound,
                              bool errorOnMissing) {
    const std::string_view name = bound == RegionMarkerElement::RegionBound::Min ? "Min" : "Max";
    const Cell* corner = nullptr;
    for (const Ref<MarkerElement>& marker : MarkerElement::GetMarkers(markerId)) {
        // Plain markers may share the name; they are no corners and are skipped.
        const auto* candidate = dynamic_cast<const RegionMarkerElement*>(marker.Get());
        if (!candidate || candidate->regionBound != bound) continue;
        Check(!corner, "Multiple {0} region markers on grid for id {1} (at {2} and {3})", name, markerId,
              corner ? corner->Text() : "", candidate->MainCell()->Text());
        corner = candidate->MainCell();
    }
    Check(corner || !errorOnMissing, "Missing {0} region marker on grid for id {1}", name, markerId);
    return corner;
}

bool RegionMarkerElement::IsWhole(std::string_view markerId) {
    return FindCorner(markerId, RegionBound::Min, false) && FindCorner(markerId, RegionBound::Max, false);
}

std::optional<GridTraversal::Bounds> RegionMarkerElement::GetRegion(std::string_view markerId,
                                                                    bool errorOnMissing) {
    const Cell* min = FindCorner(markerId, RegionBound::Min, errorOnMissing);
    const Cell* max = FindCorner(markerId, RegionBound::Max, errorOnMissing);
    if (!min && !max) return {};
    // The corners may be placed the wrong way round: Min at (5, 2) and Max at (3, 7) give (3, 2)
    // to (5, 7). With only Max at (4, 6), the region is (0, 0) to (4, 6).
    const glm::ivec2 one = min ? min->coords : glm::ivec2(0), other = max ? max->coords : glm::ivec2(0);
    return GridTraversal::Bounds{glm::min(one, other), glm::max(one, other)};
}

}  // namespace quib
