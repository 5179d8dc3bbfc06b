#pragma once

#include <algorithm>

#include "battle/grid/field/Cell.h"
#include "battle/grid/field/CellElement.h"

namespace quib {

/// Whether the cell holds an element of any of these kinds.
inline bool Holds(const Cell& cell, ElementKind kinds) {
    return std::ranges::any_of(cell.Elements(),
                               [&](const Ref<CellElement>& element) { return element->Is(kinds); });
}

}  // namespace quib
