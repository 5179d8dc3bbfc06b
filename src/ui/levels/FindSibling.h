/*
 * Searches the children of a control's parent, in their order, for the next control of the same
 * type that can be used. Siblings that lack the type, are disabled or take no navigation are
 * passed over.
 */
#pragma once

#include <algorithm>

#include "engine/objects/Object.h"
#include "engine/ui/Selectable.h"

namespace quib {

enum class AtListEnd { Stop, WrapAround };

/// Finds the nearest usable sibling of this type after the control, or before it if `step` is -1.
template <class Control>
Control* FindSibling(const Control& from, int step, AtListEnd atListEnd) {
    const Object* parent = from.Owner().Parent();
    if (!parent) return nullptr;
    const auto& all = parent->Children();
    const int count = int(all.size());
    const int start =
        int(std::ranges::find(all, &from.Owner(), [](const auto& one) { return &*one; }) - all.begin());
    // Stops short of a full round, so the control never finds itself.
    for (int distance = 1; distance < count; ++distance) {
        int index = start + step * distance;
        // From index 0 of 4 with step -1, this gives (-1 + 4) % 4 = 3. Adding count once is enough
        // only for steps of 1 or -1.
        if (atListEnd == AtListEnd::WrapAround) index = (index + count) % count;
        if (index < 0 || index >= count) return nullptr;
        auto* control = all[size_t(index)]->template Get<Control>();
        if (control && control->IsActiveAndEnabled() && control->IsInteractable() &&
            control->navigation.mode != NavigationMode::None)
            return control;
    }
    return nullptr;
}

}  // namespace quib
