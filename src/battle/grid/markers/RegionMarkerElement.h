#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/markers/MarkerElement.h"

namespace quib {

/// Two of these with the same name mark opposite corners of a rectangle of cells.
class RegionMarkerElement : public MarkerElement {
public:
    enum class RegionBound { Min = 0, Max = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(RegionBound, Min, Max)

    /// Whether both corners exist.
    static bool IsWhole(std::string_view markerId);
    /// Includes both corners. A missing corner is replaced by (0, 0). Empty if both are missing.
    static std::optional<GridTraversal::Bounds> GetRegion(std::string_view markerId, bool errorOnMissing);

    RegionBound regionBound = RegionBound::Min;

private:
    BOOST_DESCRIBE_CLASS(RegionMarkerElement, (MarkerElement), (regionBound), (), ())
};

}  // namespace quib
