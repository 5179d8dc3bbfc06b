#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/drawing/Renderer.h"

namespace quib {

class Grid;

/// Draws the lines of a grid: along all edges of cells that aren't holes.
class GridMesh : public Renderer {
public:
    void Draw(DrawList& list) override;

    /// Call this when the blueprint has changed.
    void OnGridChanged() { corners.clear(); }

    Ref<Grid> grid;
    float lineWidth = 0.05f;  // before the grid is tilted
    Color color;

private:
    void DrawSide(DrawList& list, const glm::vec3 (&hexagon)[6]) const;
    void UpdateMesh();
    bool IsCellEnabled(glm::ivec2 coords) const;
    void AddSide(glm::vec2 center, glm::vec2 along, glm::vec2 across);

    std::vector<glm::vec2> corners;  // on the picture, six for each line; empty until drawn

    BOOST_DESCRIBE_CLASS(GridMesh, (Renderer), (grid, lineWidth, color), (), ())
};

}  // namespace quib
