/*
 * Places markers on the test grid and asks for the region that their shared id spans. The steps
 * build on one another, because each marker stays on the grid for the lookups after it.
 */
#include "battle/grid/markers/RegionMarkerElement.h"

#include "battle/grid/BattleTest.h"

namespace quib {
namespace {

using RegionBound = RegionMarkerElement::RegionBound;

class RegionMarkerElementTest : public BattleTest {};

TEST_F(RegionMarkerElementTest, TwoMarkersSpanARegion) {
    auto mark = [&](glm::ivec2 coords, RegionBound bound) {
        Place<RegionMarkerElement>(coords, [&](RegionMarkerElement& marker) {
            marker.markerId = "Spawn";
            marker.regionBound = bound;
        });
    };
    EXPECT_FALSE(RegionMarkerElement::GetRegion("Spawn", false));
    EXPECT_TRUE(MarkerElement::GetMarkers("Spawn").empty());
    // Neither marker holds both smaller coordinates: {1, 5} and {4, 2} give a minimum of {1, 2}
    // and a maximum of {4, 5}.
    mark({1, 5}, RegionBound::Min);
    mark({4, 2}, RegionBound::Max);
    const auto region = RegionMarkerElement::GetRegion("Spawn", true);
    EXPECT_EQ(region, (GridTraversal::Bounds{{1, 2}, {4, 5}})) << "any two opposite corners";
    EXPECT_FALSE(RegionMarkerElement::GetRegion("spawn", false));

    // A second Max is reported with both cells, yet a region still comes back and reaches {7, 7}.
    mark({7, 7}, RegionBound::Max);
    EXPECT_EQ(RegionMarkerElement::GetRegion("Spawn", false)->max, glm::ivec2(7, 7));
    EXPECT_EQ(TakeErrors(),
              "Multiple Max region markers on grid for id Spawn (at [Cell 4x2] and [Cell 7x7])\n");
    EXPECT_EQ(MarkerElement::GetMarkers("Spawn").size(), 3u);
}

}  // namespace
}  // namespace quib
