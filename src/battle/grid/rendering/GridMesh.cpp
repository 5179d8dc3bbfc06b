#include "battle/grid/rendering/GridMesh.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"

namespace quib {

REGISTER_COMPONENT(GridMesh)

void GridMesh::Draw(DrawList& list) {
    if (!grid || !grid->blueprint) return;
    if (corners.empty()) UpdateMesh();
    const uint32_t premultiplied = color.Premultiplied();
    constexpr uint16_t triangles[] = {0, 1, 2, 2, 1, 3, 1, 4, 3, 3, 4, 5};
    for (size_t side = 0; side < corners.size(); side += 6) {
        DrawVertex vertices[6];
        for (int i = 0; i < 6; ++i)
            vertices[i] = {grid->Owner().transform.ToWorld({corners[side + i], 0}), {0, 0}, premultiplied};
        list.AddTriangles({.material = CurrentMaterial()}, vertices, triangles);
    }
}

/// Each edge once: cells draw those to the right and above, and at the border of the grid also the others.
void GridMesh::UpdateMesh() {
    const float half = grid->cellSize / 2;
    const glm::vec2 x(1, 0), y(0, 1);
    const glm::ivec2 size = grid->blueprint->GridSize();
    for (int i = 0; i < size.x; ++i) {
        for (int j = 0; j < size.y; ++j) {
            const glm::vec2 center = glm::vec2(i, j) * grid->cellSize;
            const bool isEnabled = IsCellEnabled({i, j});
            if (i == 0 && isEnabled) AddSide(center - x * half, y, x);
            if (j == 0 && isEnabled) AddSide(center - y * half, x, y);
            if (isEnabled || IsCellEnabled({i + 1, j})) AddSide(center + x * half, y, x);
            if (isEnabled || IsCellEnabled({i, j + 1})) AddSide(center + y * half, x, y);
        }
    }
}

bool GridMesh::IsCellEnabled(glm::ivec2 coords) const {
    const glm::ivec2 size = grid->blueprint->GridSize();
    if (coords.x >= size.x || coords.y >= size.y) return false;
    const auto* configuration = grid->blueprint->ConfigurationAt(coords);
    return !configuration || configuration->cellEnabled;
}

/// Pointed at both ends, so that four of them meet without overlapping.
void GridMesh::AddSide(glm::vec2 center, glm::vec2 along, glm::vec2 across) {
    const glm::vec2 end = along * (grid->cellSize / 2), side = across * (lineWidth / 2);
    const glm::vec2 shoulder = end - along * (lineWidth / 2);
    const GridView view({}, grid->cellSize, grid->gridTilt);
    for (glm::vec2 corner : {-end, -shoulder - side, side - shoulder, shoulder + side, shoulder - side, end})
        corners.push_back(view.PictureFromGrid(center + corner));
}

}  // namespace quib
