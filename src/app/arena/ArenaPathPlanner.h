#pragma once

#include "app/arena/ArenaHero.h"
#include "battle/grid/planning/PlannedMove.h"

namespace engine {
class LineRenderer;
}

namespace quib {

/// Plans the way of one hero at a time, and draws a line along it.
class ArenaPathPlanner : public IPlayerMovementAdapter {
public:
    /// The whole way, which begins where he stands.
    void Show(ArenaHero& hero, std::span<const glm::ivec2> path);
    /// On from where the way ends now. Where it comes back onto itself, it is cut off there.
    void DrawOnTo(ArenaHero& hero, Cell& cell);
    void Clear();

    std::vector<glm::ivec2> Path() const;

    void OnStopAdapter() override {}

    Ref<LineRenderer> line;

private:
    void Begin(ArenaHero& hero);
    void Add(std::span<const glm::ivec2> cells);
    void ShowLine() const;

    Ref<ArenaHero> planned;
};

}  // namespace quib
