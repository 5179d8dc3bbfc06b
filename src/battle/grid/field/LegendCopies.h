#pragma once

#include <map>
#include <vector>

#include "battle/grid/field/GridBlueprint.h"

namespace quib {

/// The templates behind a letter of a field. Where its entry in the legend changes something, these are
/// copies of the templates; an element's template is still the original.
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
