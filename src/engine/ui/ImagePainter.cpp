/*
 * Draws pieces of a picture by turning fractions of a rectangle into textured quads for a draw
 * list. The constructor reduces matrix and area to a corner and two edge vectors, and Vertex
 * builds each point from them. AddSlices hands its nine parts to AddQuad, which cuts them to the
 * window, while AddSector builds a fan of triangles around the center.
 */
#include "engine/ui/ImagePainter.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <numbers>

namespace engine {

ImagePainter::ImagePainter(DrawList& list, const DrawStyle& style, const glm::mat4& toWorld, const Rect& area,
                           const Rect& uv, uint32_t color)
    : list(list),
      style(style),
      corner(toWorld * glm::vec4(area.min, 0, 1)),
      right(glm::vec3(toWorld[0]) * area.size.x),
      up(glm::vec3(toWorld[1]) * area.size.y),
      uv(uv),
      color(color) {}

DrawVertex ImagePainter::Vertex(glm::vec2 place, glm::vec2 picturePlace) const {
    return {corner + right * place.x + up * place.y, uv.min + uv.size * picturePlace, color};
}

void ImagePainter::AddQuad(const Rect& part, const Rect& picture) {
    const glm::vec2 from = glm::max(part.min, window.min), to = glm::min(part.Max(), window.Max());
    // Parts without width or height end here too, so the division below never meets a zero size.
    if (from.x >= to.x || from.y >= to.y) return;
    const glm::vec2 scale = picture.size / part.size;
    // Cutting the part cuts the picture in proportion: if 0 to 0.5 shows the whole picture and the
    // window starts at 0.25, the scale is 2 and the picture starts at 0.5.
    const glm::vec2 pictureFrom = picture.min + (from - part.min) * scale;
    const glm::vec2 pictureTo = picture.min + (to - part.min) * scale;
    list.AddQuad(style, {Vertex(from, pictureFrom), Vertex({to.x, from.y}, {pictureTo.x, pictureFrom.y}),
                         Vertex(to, pictureTo), Vertex({from.x, to.y}, {pictureFrom.x, pictureTo.y})});
}

void ImagePainter::AddSlices(glm::vec4 edges, glm::vec4 pictureEdges) {
    // The right and top edges are measured from the far side: a left edge of 0.2 and a right edge
    // of 0.3 give the borders 0, 0.2, 0.7 and 1.
    const float x[] = {0, edges.x, 1 - edges.z, 1}, y[] = {0, edges.y, 1 - edges.w, 1};
    const float pictureX[] = {0, pictureEdges.x, 1 - pictureEdges.z, 1};
    const float pictureY[] = {0, pictureEdges.y, 1 - pictureEdges.w, 1};
    auto between = [](const float* x, const float* y, int column, int row) {
        return Rect{{x[column], y[row]}, {x[column + 1] - x[column], y[row + 1] - y[row]}};
    };
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            AddQuad(between(x, y, column, row), between(pictureX, pictureY, column, row));
}

/// Where a ray from the center leaves the square from (0, 0) to (1, 1). The angle is measured from the top.
static glm::vec2 EdgeAt(float angle) {
    glm::vec2 way{std::sin(angle), std::cos(angle)};
    // Dividing by the larger component stretches the ray until it touches a side: straight up
    // gives (0.5, 1), and an eighth of a turn gives the corner (1, 1).
    return glm::vec2(0.5f) + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y)));
}

// The outline bends at the square's corners, so the steps must end there: the first is an eighth
// of a turn, the later ones a quarter. An amount of 0.25 gives two triangles, split at the upper
// right corner if clockwise.
void ImagePainter::AddSector(float amount, bool isClockwise) {
    const float eighth = std::numbers::pi_v<float> / 4;
    const float end = amount * 8 * eighth;
    auto vertex = [&](glm::vec2 place) {
        // Mirrors the shape but not the picture, since the same place also serves as the picture's
        // place.
        if (!isClockwise) place.x = 1 - place.x;
        return Vertex(place, place);
    };
    const DrawVertex middle = vertex({0.5f, 0.5f});
    // Triangles from corner to corner; each quad's last corner doubles the first.
    for (float from = 0, to = eighth; from < end; from = to, to += 2 * eighth)
        list.AddQuad(style, {middle, vertex(EdgeAt(from)), vertex(EdgeAt(std::min(to, end))), middle});
}

}  // namespace engine
