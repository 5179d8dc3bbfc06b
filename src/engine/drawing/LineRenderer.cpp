/*
 * Draws a line as a ribbon, with width and colour looked up by the distance passed along it.
 */
#include "engine/drawing/LineRenderer.h"

#include <glm/geometric.hpp>

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace engine {

REGISTER_COMPONENT(LineRenderer)

void LineRenderer::Draw(DrawList& list) {
    const Transform& place = Owner().transform;
    float length = 0;
    for (size_t i = 1; i < points.size(); ++i)
        length += glm::distance(points[i - 1], points[i]);
    // Also stops lines with fewer than two points, and keeps the division below from being by
    // zero.
    if (!(length > 0)) return;
    ribbon.Clear();
    float passed = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        if (i > 0) passed += glm::distance(points[i - 1], points[i]);
        // Points at 0, 1 and 4 get shares 0, 0.25 and 1.
        float share = passed / length;
        ribbon.Add({place.ToWorld(points[i]), widthMultiplier * ValueAt(widths, share),
                    ValueAt(colors, share).Premultiplied()});
    }
    ribbon.Draw(list, CurrentMaterial());
}

}  // namespace engine
