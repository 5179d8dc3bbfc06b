#pragma once

#include <glm/mat4x4.hpp>

#include "engine/drawing/DrawList.h"

namespace engine {

/// Draws parts of a picture into parts of a rectangle. Both are fractions, from (0, 0) at the lower left to
/// (1, 1).
class ImagePainter {
public:
    /// `area` is in the local space of this matrix; `uv` is the picture's place in the texture.
    ImagePainter(DrawList& list, const DrawStyle& style, const glm::mat4& toWorld, const Rect& area,
                 const Rect& uv, uint32_t color);

    /// Limits all drawing to this part.
    void SetWindow(const Rect& value) { window = value; }

    void AddQuad(const Rect& part, const Rect& picturePart);

    /// The edges keep their size, and what lies between is stretched. In fractions: left, bottom, right, top.
    void AddSlices(glm::vec4 edges, glm::vec4 pictureEdges);

    /// A sector that starts at the top and covers this fraction of the image.
    void AddSector(float amount, bool isClockwise);

private:
    DrawVertex Vertex(glm::vec2 place, glm::vec2 picturePlace) const;

    DrawList& list;
    DrawStyle style;
    glm::vec3 corner, right, up;  // of the rectangle in the world
    Rect uv;
    Rect window{{0, 0}, {1, 1}};
    uint32_t color;
};

}  // namespace engine
