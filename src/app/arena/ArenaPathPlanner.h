#pragma once

#include "app/arena/ArenaHero.h"

namespace engine {
class LineRenderer;
}

namespace quib {

/// Plans the way of one hero at a time, and paints it on the floor.
class ArenaPathPlanner : public IPlayerMovementAdapter {
public:
    /// The whole way, which begins where he stands, and whom he goes to.
    void Show(ArenaHero& hero, std::span<const glm::ivec2> path, const CellElement* target = nullptr);
    /// On from where the way ends now. Where it comes back onto itself, it is cut off there.
    void DrawOnTo(ArenaHero& hero, Cell& cell);
    void Clear();

    std::vector<glm::ivec2> Path() const;

    void OnStopAdapter() override {}

    Ref<LineRenderer> line;
    Ref<Object> pathMark, targetMark;  // templates

private:
    void Begin(ArenaHero& hero);
    void Add(std::span<const glm::ivec2> cells);
    void Paint(const Cell* target = nullptr);

    Ref<ArenaHero> planned;
};

}  // namespace quib
