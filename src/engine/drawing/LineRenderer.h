#pragma once

#include <glm/vec3.hpp>

#include "engine/drawing/Gradient.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Ribbon.h"

namespace engine {

/// A line through points in the local space of its object.
class LineRenderer : public Renderer {
public:
    void Draw(DrawList& list) override;

    std::vector<glm::vec3> points;
    float widthMultiplier = 0.1f;  // in units
    Ramp widths;                   // along the line
    Gradient colors;               // along the line

private:
    Ribbon ribbon;

    BOOST_DESCRIBE_CLASS(LineRenderer, (Renderer), (points, widthMultiplier, widths, colors), (), ())
};

}  // namespace engine
