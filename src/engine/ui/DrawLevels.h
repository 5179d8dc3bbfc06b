#pragma once

#include <vector>

#include "engine/basics/Rect.h"

namespace engine {

/// Saves draw calls. A button's picture lies below its text, but one button's text needn't be drawn before
/// the next one's picture if they don't touch. So each thing goes to the lowest level on which it still
/// covers what is below it: all pictures on the first, all texts on the second.
class DrawLevels {
public:
    void Start(const Rect& area);

    /// Ask in the order in which things lie above each other. Those with the same clip and batch may share a
    /// level even if they touch, because they are drawn in that order.
    int LevelFor(const Rect& bounds, const Rect* clip, const void* batch);

private:
    struct Thing {
        Rect bounds;
        const Rect* clip;
        const void* batch;
        int level;
    };
    /// Finds things by the cells of a coarse grid that they lie in: each cell has a chain of them.
    struct Link {
        int thing;
        int next;  // or -1
    };
    static constexpr int side = 32;

    Rect area;
    std::vector<Thing> things;
    std::vector<Link> links;
    std::vector<int> cells;  // the first link of each, or -1
};

}  // namespace engine
