/*
 * Measures children and places them one after another, with the same code for rows and columns.
 * Measure adds up the sizes along the line and takes the largest across it. SetLayout then places
 * the items for one axis, starting from the same SizeOf figures, so that what was asked for and
 * what is handed out agree.
 */
#include "engine/ui/UiLine.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/ui/Layouts.h"

namespace engine {

REGISTER_COMPONENT(UiRow)
REGISTER_COMPONENT(UiColumn)

void UiLine::SetSpacing(float value) {
    spacing = value;
    Changed();
}

void UiLine::SetControl(bool width, bool height) {
    controlsWidth = width;
    controlsHeight = height;
    Changed();
}

void UiLine::SetExpand(bool width, bool height) {
    expandsWidth = width;
    expandsHeight = height;
    Changed();
}

/// The size that an item wants, or has if it keeps its own.
LayoutSize UiLine::SizeOf(UiRect& item, int axis) const {
    const bool controls = axis == 0 ? controlsWidth : controlsHeight;
    const bool expands = axis == 0 ? expandsWidth : expandsHeight;
    const float own = item.LocalRect().size[axis];
    // An item that keeps its size has equal least and preferred sizes, so it can't be shrunk.
    LayoutSize size = controls ? Layouts::Measure(item.Owner(), axis) : LayoutSize{own, own, 0};
    // Gives even a rigid item a share of the spare room, while a larger value of its own stays.
    if (expands) size.flexible = std::max(size.flexible, 1.0f);
    return size;
}

LayoutSize UiLine::Measure(int axis) {
    LayoutSize sum;
    const auto items = Items();
    for (UiRect* item : items) {
        const LayoutSize size = SizeOf(*item, axis);
        if (axis == along) {
            sum.least += size.least;
            sum.preferred += size.preferred;
            sum.flexible += size.flexible;
        } else {
            sum.least = std::max(sum.least, size.least);
            sum.preferred = std::max(sum.preferred, size.preferred);
            sum.flexible = std::max(sum.flexible, size.flexible);
        }
    }
    // The test for empty matters: size() - 1 is unsigned and would wrap round.
    const float gaps = axis == along && !items.empty() ? spacing * float(items.size() - 1) : 0;
    sum.least += gaps + PaddingAlong(axis);
    sum.preferred += gaps + PaddingAlong(axis);
    return sum;
}

void UiLine::SetLayout(int axis) {
    if (axis == along)
        SetAlong(Items());
    else
        SetAcross(Items());
}

void UiLine::SetAlong(const std::vector<UiRect*>& items) {
    const LayoutSize wanted = Measure(along);
    const float length = Area().LocalRect().size[along];
    const float room = length - wanted.preferred;
    // Too narrow: all shrink by the same fraction of what they can spare.
    const float spare = wanted.preferred - wanted.least;
    // With 300 preferred, 200 least and a length of 250, room is -50, spare 100 and shrink 0.5: an
    // item between 80 and 120 gets 100. At 1 all have their least size, and anything narrower
    // overflows.
    const float shrink = room < 0 && spare > 0 ? std::min(-room / spare, 1.0f) : 0;
    const float share = room > 0 && wanted.flexible > 0 ? room / wanted.flexible : 0;
    const bool controls = along == 0 ? controlsWidth : controlsHeight;

    // Once flexible items take the spare room, none is left for aligning the line.
    float start = StartOf(along, share > 0 ? 0 : std::max(room, 0.0f));
    for (UiRect* item : items) {
        const LayoutSize size = SizeOf(*item, along);
        const float cell = size.preferred - (size.preferred - size.least) * shrink + size.flexible * share;
        const float own = controls ? cell : size.preferred;
        // An item that expands without being controlled keeps its size inside a larger cell: with
        // a cell of 100, a size of 60 and RoomBefore of 0.5, it starts 20 further on.
        item->SetInset(along, start + (cell - own) * RoomBefore(along), own);
        start += cell + spacing;
    }
}

void UiLine::SetAcross(const std::vector<UiRect*>& items) {
    const int across = 1 - along;
    const float inner = InnerLength(across);
    const bool controls = across == 0 ? controlsWidth : controlsHeight;
    for (UiRect* item : items) {
        const LayoutSize size = SizeOf(*item, across);
        float length = size.preferred;
        // The inner std::min keeps the lower bound from exceeding the upper one, as std::clamp
        // requires.
        if (controls)
            length = size.flexible > 0 ? inner : std::clamp(inner, std::min(size.least, length), length);
        item->SetInset(across, StartOf(across, inner - length), length);
    }
}

}  // namespace engine
