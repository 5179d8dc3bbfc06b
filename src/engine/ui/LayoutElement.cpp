/*
 * Holds optional sizes that take the place of measured ones. The setters mark the owner, so a
 * change takes effect when Layouts next rebuilds; Layouts::Measure calls OverrideSize after
 * merging the sizes of the layout items.
 */
#include "engine/ui/LayoutElement.h"

#include "engine/data/Describe.h"
#include "engine/ui/Layouts.h"

namespace engine {

REGISTER_COMPONENT(LayoutElement)

void LayoutElement::SetIgnoresLayout(bool value) {
    if (ignoresLayout == value) return;
    ignoresLayout = value;
    World::Current().Part<Layouts>().Mark(Owner());
}

void LayoutElement::SetMinimum(int axis, std::optional<float> value) {
    (axis == 0 ? minWidth : minHeight) = value;
    World::Current().Part<Layouts>().Mark(Owner());
}

void LayoutElement::SetPreferred(int axis, std::optional<float> value) {
    (axis == 0 ? preferredWidth : preferredHeight) = value;
    World::Current().Part<Layouts>().Mark(Owner());
}

// Unset values leave the measured ones alone: with only a preferred height of 60, the sizes 20,
// 35, 0 become 20, 60, 0.
void LayoutElement::OverrideSize(LayoutSize& size, int axis) const {
    size.least = (axis == 0 ? minWidth : minHeight).value_or(size.least);
    size.preferred = (axis == 0 ? preferredWidth : preferredHeight).value_or(size.preferred);
    size.flexible = (axis == 0 ? flexibleWidth : flexibleHeight).value_or(size.flexible);
}

}  // namespace engine
