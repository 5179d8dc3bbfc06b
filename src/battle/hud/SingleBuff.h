#pragma once

#include <string_view>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/ElementBuff.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {

/// Displays show only the first buff of a kind. Warns if this is another one.
template <class Buff>
void CheckSingleBuff(const CellElement& element, const ElementBuff& added, std::string_view kind) {
    if (dynamic_cast<const Buff*>(&added) && element.GetBuff<Buff>() != &added)
        LogWarning("Multiple {0} buffs on element {1}", kind, element.Owner().Name());
}

}  // namespace quib
