#pragma once

#include <glm/mat4x4.hpp>

#include "engine/drawing/DrawList.h"

namespace engine {

/// Draws parts of one picture into parts of one rectangle. Both are given from (0, 0), lower left, to (1, 1).
class ImagePainter {
public:
    /// `area` is seen by the object with this matrix; `uv` is the picture's place in the texture.
    ImagePainter(DrawList& list, const DrawStyle& style, const glm::mat4& toWorld, const Rect& area,
                 const Rect& uv, uint32_t color);

    /// Nothing outside this part is drawn.
    void SetWindow(const Rect& value) { window = value; }

    void AddQuad(const Rect& part, const Rect& picturePart);

    /// The edges keep their size, what lies between is stretched. Measured as parts: left, bottom, right,
    /// top.
    void AddSlices(glm::vec4 edges, glm::vec4 pictureEdges);

    /// A sector that starts at the top and covers this share of the image: 1 is all of it.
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
