#include "engine/ui/DrawLevels.h"

#include <algorithm>
#include <glm/common.hpp>

namespace engine {

void DrawLevels::Start(const Rect& value) {
    area = value;
    cells.assign(side * side, Cell());
}

int DrawLevels::LevelFor(const Rect& bounds, const Rect* clip, const void* batch) {
    // What lies outside counts as lying on the edge.
    const glm::vec2 scale = float(side) / glm::max(area.size, 1e-6f);
    const glm::ivec2 from = glm::clamp((bounds.min - area.min) * scale, 0.0f, side - 1.0f);
    const glm::ivec2 to = glm::clamp((bounds.Max() - area.min) * scale, 0.0f, side - 1.0f);
    int level = 0;
    for (int y = from.y; y <= to.y; ++y)
        for (int x = from.x; x <= to.x; ++x) {
            const Cell& cell = cells[y * side + x];
            const bool isSame = cell.clip == clip && cell.batch == batch;
            level = std::max(level, isSame ? cell.level : cell.level + 1);
        }
    for (int y = from.y; y <= to.y; ++y)
        std::fill(&cells[y * side + from.x], &cells[y * side + to.x] + 1, Cell{level, clip, batch});
    return level;
}

}  // namespace engine
