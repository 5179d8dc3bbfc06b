#pragma once

#include <deque>
#include <glm/vec3.hpp>

#include "engine/drawing/Gradient.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Ribbon.h"

namespace engine {

/// The trail that a moving object leaves behind it for a while.
class TrailRenderer : public Renderer {
public:
    void Draw(DrawList& list) override;

    /// The number of points left. 0 when the object has stood still long enough.
    int Count() const { return int(points.size()); }
    /// Call this after a leap that should leave no trail.
    void Clear();

    float seconds = 0.5f;  // until the trail is gone
    float widthMultiplier = 0.2f;
    Ramp widths{1, 0};            // from the object to the end
    Gradient colors;              // from the object to the end
    float pointDistance = 0.05f;  // in units; fewer points make corners

protected:
    void OnEnabled() override;

private:
    struct Point {
        glm::vec3 place;
        double time;
    };

    void Follow();
    void AddToRibbon(glm::vec3 place, float share);

    std::deque<Point> points;  // the oldest first
    glm::vec3 lastPlace{0};    // of the object
    Ribbon ribbon;

    BOOST_DESCRIBE_CLASS(TrailRenderer, (Renderer), (seconds, widthMultiplier, widths, colors, pointDistance),
                         (), ())
};

}  // namespace engine
