#pragma once

#include <glm/vec2.hpp>

namespace quib {

/// The way of something thrown, a parabola. Its top lies `height` above the higher end.
class Arc {
public:
    Arc() = default;
    Arc(glm::vec2 start, glm::vec2 end, float height);

    /// 0 is the start, 1 the end.
    glm::vec2 Evaluate(float share) const;
    float CalculateArcLength() const;

private:
    glm::vec2 top{0};
    float height = 1;
    float xScale = 1;  // at x * xScale = 1 it is `height` below the top
    float xStart = 0;  // seen from the top
    float xWidth = 0;  // from there to the end
};

}  // namespace quib
