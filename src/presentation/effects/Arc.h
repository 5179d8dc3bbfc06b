#pragma once

#include <glm/vec2.hpp>

namespace quib {

/// The path of a thrown object, a parabola. Its top is `height` above the higher end.
class Arc {
public:
    Arc() = default;
    Arc(glm::vec2 start, glm::vec2 end, float height);

    /// From 0, the start, to 1, the end.
    glm::vec2 Evaluate(float share) const;
    float CalculateArcLength() const;

private:
    glm::vec2 top{0};
    float height = 1;
    float xScale = 1;  // the curve is `height` below the top where x * xScale = 1
    float xStart = 0;  // relative to the top
    float xWidth = 0;  // from the start to the end
};

}  // namespace quib
