/*
 * Divides a page into shelves, and each shelf into taken slots and free gaps. Take picks a fitting
 * shelf or adds one below the last, then cuts the slot from the left end of a gap. GiveBack needs
 * the same corner and size, and joins neighbouring gaps, so that gaps stay sorted and never touch.
 */
#include "engine/drawing/AtlasPage.h"

#include <algorithm>

namespace engine {

std::optional<glm::ivec2> AtlasPage::Take(glm::ivec2 size) {
    Shelf* shelf = FindShelf(size);
    if (!shelf) shelf = AddShelf(size.y);
    if (!shelf || size.x > Size().x) return std::nullopt;
    // A gap is certain to be found: FindShelf checked for one, and a new shelf is a single gap as
    // wide as the page.
    auto gap = std::find_if(shelf->gaps.begin(), shelf->gaps.end(),
                            [&](const Gap& one) { return one.right - one.left >= size.x; });
    glm::ivec2 corner{gap->left, shelf->top};
    gap->left += size.x;
    if (gap->left == gap->right) shelf->gaps.erase(gap);
    takenPixels += size.x * size.y;
    return corner;
}

/// The best fit: high enough and, unless the shelf is empty, not much too high.
AtlasPage::Shelf* AtlasPage::FindShelf(glm::ivec2 size) {
    Shelf* best = nullptr;
    for (Shelf& shelf : shelves) {
        bool hasRoom = std::any_of(shelf.gaps.begin(), shelf.gaps.end(),
                                   [&](const Gap& gap) { return gap.right - gap.left >= size.x; });
        bool isEmpty = shelf.gaps.size() == 1 && shelf.gaps[0].right - shelf.gaps[0].left == Size().x;
        // A picture 40 high may go on a used shelf of up to 40 + 10 + 8 = 58; an empty shelf may
        // have any greater height.
        if (!hasRoom || shelf.height < size.y || (!isEmpty && shelf.height > size.y + size.y / 4 + 8))
            continue;
        if (!best || shelf.height < best->height) best = &shelf;
    }
    return best;
}

AtlasPage::Shelf* AtlasPage::AddShelf(int height) {
    int top = shelves.empty() ? 0 : shelves.back().top + shelves.back().height;
    if (height > Size().y - top) return nullptr;
    // A height of 33 becomes 40, unless less than that is left at the bottom of the page.
    int rounded = std::min((height + 7) / 8 * 8, Size().y - top);  // so that similar pictures fit, too
    return &shelves.emplace_back(Shelf{top, rounded, {{0, Size().x}}});
}

void AtlasPage::GiveBack(glm::ivec2 corner, glm::ivec2 size) {
    takenPixels -= size.x * size.y;
    // With no slots left, the shelves can go, and new ones get heights that suit the next
    // pictures.
    if (IsEmpty()) return shelves.clear();
    auto shelf =
        std::find_if(shelves.begin(), shelves.end(), [&](const Shelf& one) { return one.top == corner.y; });
    auto& gaps = shelf->gaps;
    auto next = std::find_if(gaps.begin(), gaps.end(), [&](const Gap& gap) { return gap.left > corner.x; });
    auto gap = gaps.insert(next, {corner.x, corner.x + size.x});
    // Returning 100 to 150 between the gaps 0 to 100 and 150 to 1024 leaves one gap, 0 to 1024.
    // The right side goes first, since erasing there keeps `gap` valid for the left side.
    if (gap + 1 != gaps.end() && (gap + 1)->left == gap->right) {
        gap->right = (gap + 1)->right;
        gaps.erase(gap + 1);
    }
    if (gap != gaps.begin() && (gap - 1)->right == gap->left) {
        (gap - 1)->right = gap->right;
        gaps.erase(gap);
    }
}

}  // namespace engine
