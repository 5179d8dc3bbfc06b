#pragma once

#include <map>
#include <vector>

#include "battle/grid/field/GridBlueprint.h"

namespace quib {

/// The templates behind a letter of a field. Where the legend changes something, elements are made from a
/// changed copy of the template, but still report the original as their template.
class LegendCopies {
public:
    struct Kind {
        Ref<Tracked> original;
        Ref<Tracked> copy;
    };
    const std::vector<Kind>& KindsOf(const GridBlueprint::CellConfiguration& entry);

private:
    static std::vector<Kind> MakeKinds(const GridBlueprint::CellConfiguration& entry);

    std::map<const GridBlueprint::CellConfiguration*, std::vector<Kind>> known;
};

}  // namespace quib
