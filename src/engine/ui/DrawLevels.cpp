/*
 * Gives each rectangle the lowest level at which it still covers what it overlaps. Start has to
 * come first for each drawing, and LevelFor then compares with the earlier things in the same grid
 * cells.
 */
#include "engine/ui/DrawLevels.h"

#include <algorithm>
#include <glm/common.hpp>

namespace engine {

void DrawLevels::Start(const Rect& value) {
    area = value;
    things.clear();
    links.clear();
    cells.assign(side * side, -1);
}

/// Neighbours share an edge, and rounding may push them into each other a little.
static bool Overlaps(const Rect& one, const Rect& other) {
    const glm::vec2 depth = glm::min(one.Max(), other.Max()) - glm::max(one.min, other.min);
    // An overlap has to exceed 1% of the smaller side: 0.5 for widths of 100 and 50.
    const glm::vec2 tolerance = 0.01f * glm::min(one.size, other.size);
    return depth.x > tolerance.x && depth.y > tolerance.y;
}

int DrawLevels::LevelFor(const Rect& bounds, const Rect* clip, const void* batch) {
    // Things outside count as lying on the edge.
    const glm::vec2 scale = float(side) / glm::max(area.size, 1e-6f);
    // With an area 3200 wide, a cell is 100 wide, and bounds from 250 to 450 fall into cells 2 to
    // 4.
    const glm::ivec2 from = glm::clamp((bounds.min - area.min) * scale, 0.0f, side - 1.0f);
    const glm::ivec2 to = glm::clamp((bounds.Max() - area.min) * scale, 0.0f, side - 1.0f);
    int level = 0;
    for (int y = from.y; y <= to.y; ++y)
        for (int x = from.x; x <= to.x; ++x) {
            int& first = cells[y * side + x];
            for (int link = first; link >= 0; link = links[link].next) {
                const Thing& below = things[links[link].thing];
                const int needed = below.clip == clip && below.batch == batch ? below.level : below.level + 1;
                if (needed > level && Overlaps(below.bounds, bounds)) level = needed;
            }
            // Uses the index that the thing gets when it is added after the loop.
            links.push_back({int(things.size()), first});
            first = int(links.size()) - 1;
        }
    things.push_back({bounds, clip, batch, level});
    return level;
}

}  // namespace engine
