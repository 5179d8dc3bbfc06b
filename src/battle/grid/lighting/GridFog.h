#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "battle/grid/view/GridSorting.h"
#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/drawing/Renderer.h"

namespace quib {

class Grid;

/// The darkness over a grid. It is soft from cell to cell, and fades slowly when a light goes on or off.
/// Added by GridLighting.
class GridFog : public Renderer {
public:
    GridFog() {
        sortingLayer = int(GridSorting::Foreground);
        sortingOrder = -2000;  // but below all signs, and whatever flies over the field
    }

    void Draw(DrawList& list) override;
    /// From 0 to 1, at a place on the grid's picture.
    float DarknessAt(glm::vec2 place) const;

    /// Overridden by a material with a "color", such as a chapter's own.
    Color color{0.08f, 0.07f, 0.16f, 0.6f};
    float twilight = 0.5f;  // as a share of the full darkness
    float seconds = 0.35f;  // for a change from light to dark

protected:
    void OnFrame() override;

private:
    /// The target darkness of a cell, from 0 to 1.
    float WantedAt(const Grid& grid, glm::ivec2 coords) const;
    float& ShownAt(glm::ivec2 coords) { return shown[IndexOf(coords)]; }
    size_t IndexOf(glm::ivec2 coords) const { return size_t((coords.y + 1) * (size.x + 2) + coords.x + 1); }

    glm::ivec2 size{0};
    std::vector<float> shown;  // has a border of one extra cell on each side

    BOOST_DESCRIBE_CLASS(GridFog, (Renderer), (color, twilight, seconds), (), ())
};

}  // namespace quib
