#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/markers/MarkerElement.h"

namespace quib {

/// Two of them with the same name stand in opposite corners of a rectangle of cells.
class RegionMarkerElement : public MarkerElement {
public:
    enum class RegionBound { Min = 0, Max = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(RegionBound, Min, Max)

    /// It has both corners.
    static bool IsWhole(std::string_view markerId);
    /// Both corners belong to it. Of a single one the other corner is that of the grid; none without any.
    static std::optional<GridTraversal::Bounds> GetRegion(std::string_view markerId, bool errorOnMissing);

    RegionBound regionBound = RegionBound::Min;

private:
    BOOST_DESCRIBE_CLASS(RegionMarkerElement, (MarkerElement), (regionBound), (), ())
};

}  // namespace quib
