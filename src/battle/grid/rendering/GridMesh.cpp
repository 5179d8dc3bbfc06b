/*
 * Turns the edges of cells into thin hexagons once, and draws them in each frame through the
 * grid's transform. UpdateMesh chooses the edges and AddSide stores six corners for each, in an
 * order that DrawSide relies on. The soft rim depends on the zoom, so it is worked out while
 * drawing and not stored.
 */
#include "battle/grid/rendering/GridMesh.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"

namespace quib {

REGISTER_COMPONENT(GridMesh)

void GridMesh::Draw(DrawList& list) {
    if (!grid || !grid->blueprint) return;
    if (corners.empty()) UpdateMesh();
    const Transform& place = grid->Owner().transform;
    for (size_t side = 0; side < corners.size(); side += 6) {
        glm::vec3 hexagon[6];
        for (int i = 0; i < 6; ++i)
            hexagon[i] = place.ToWorld({corners[side + i], 0});
        DrawSide(list, hexagon);
    }
}

/// The long edges fade out, because slanted lines would look jagged.
void GridMesh::DrawSide(DrawList& list, const glm::vec3 (&hexagon)[6]) const {
    // Corners 1 and 2 lie at the same end of the line. The tilt can slant the way between them, so
    // only the part at right angles to the line counts as its width.
    const glm::vec3 along = glm::normalize(hexagon[5] - hexagon[0]), across = hexagon[2] - hexagon[1];
    const float width = glm::length(across - along * glm::dot(across, along));  // as seen on the screen
    // Written as a negation so that it also stops for NaN, which normalizing a line without length
    // gives.
    if (!(width > 0)) return;
    // One and a half pixels, in world units.
    const float fade = 1.5f / list.PixelsPerUnit();
    const glm::vec3 inwards = across / width * std::min(fade, width) / 2.0f;
    const glm::vec3 outwards = across / width * fade / -2.0f;

    Color solid = color;
    // A line thinner than the fade is drawn too wide, so it gets fainter instead: width 0.006 with
    // fade 0.015 leaves 0.4 of its opacity.
    solid.a *= std::min(1.0f, width / fade);
    DrawVertex vertices[10];
    for (int i = 0; i < 6; ++i)
        vertices[i] = {hexagon[i], {0, 0}, solid.Premultiplied()};
    for (int i : {1, 2, 3, 4}) {
        // Corners 1 and 4 are on the side where `across` starts, 2 and 3 on the other.
        const float direction = i == 1 || i == 4 ? 1 : -1;
        vertices[i].position += inwards * direction;
        // Vertices 6 to 9 are the transparent rim beside corners 1 to 4.
        vertices[5 + i] = {hexagon[i] + outwards * direction, {0, 0}, 0};
    }
    constexpr uint16_t triangles[] = {0, 1, 2, 2, 1, 3, 1, 4, 3, 3, 4, 5,   // the line
                                      0, 6, 1, 1, 6, 4, 4, 6, 9, 4, 9, 5,   // below it
                                      0, 2, 7, 2, 3, 7, 3, 8, 7, 3, 5, 8};  // above it
    list.AddTriangles({.material = CurrentMaterial()}, vertices, triangles);
}

/// Adds each edge once: cells add their right and upper edges, and at the border of the grid also the others.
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
            // One enabled cell is enough, so the edge of a hole is drawn, but not an edge between
            // two holes.
            if (isEnabled || IsCellEnabled({i + 1, j})) AddSide(center + x * half, y, x);
            if (isEnabled || IsCellEnabled({i, j + 1})) AddSide(center + y * half, x, y);
        }
    }
}

bool GridMesh::IsCellEnabled(glm::ivec2 coords) const {
    const glm::ivec2 size = grid->blueprint->GridSize();
    // Only the upper limits are tested, since UpdateMesh never asks for negative coordinates.
    if (coords.x >= size.x || coords.y >= size.y) return false;
    const auto* configuration = grid->blueprint->ConfigurationAt(coords);
    return !configuration || configuration->cellEnabled;
}

/// Lines have pointed ends, so that four of them meet without overlapping.
void GridMesh::AddSide(glm::vec2 center, glm::vec2 along, glm::vec2 across) {
    const glm::vec2 end = along * (grid->cellSize / 2), side = across * (lineWidth / 2);
    // With cells of 1 and lines of 0.05 the tip is at 0.5 and the shoulder at 0.475, so the tips
    // have right angles before the tilt.
    const glm::vec2 shoulder = end - along * (lineWidth / 2);
    const GridView view({}, grid->cellSize, grid->gridTilt);
    for (glm::vec2 corner : {-end, -shoulder - side, side - shoulder, shoulder + side, shoulder - side, end})
        corners.push_back(view.TransformPoint(center + corner));
}

}  // namespace quib
