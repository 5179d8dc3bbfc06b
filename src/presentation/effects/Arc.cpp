#include "presentation/effects/Arc.h"

#include <algorithm>
#include <cmath>

namespace quib {

/// A parabola can't go straight up, or have no height.
static constexpr float least = 1e-4f;

Arc::Arc(glm::vec2 start, glm::vec2 end, float height) : height(std::max(height, least)) {
    const bool startsLower = end.y > start.y;
    const glm::vec2 higher = startsLower ? end : start, lower = startsLower ? start : end;
    float width = lower.x - higher.x;
    if (std::abs(width) < least) width = std::copysign(least, width);

    const float drop = std::sqrt((higher.y - lower.y) / this->height + 1);
    xScale = (drop + 1) / width;
    top = {higher.x + 1 / xScale, higher.y + this->height};
    const float toHigher = -1 / xScale, toLower = drop / xScale;
    xStart = startsLower ? toLower : toHigher;
    xWidth = (startsLower ? toHigher : toLower) - xStart;
}

glm::vec2 Arc::Evaluate(float share) const {
    const float x = xStart + xWidth * share;
    return {top.x + x, top.y - height * (xScale * x) * (xScale * x)};
}

float Arc::CalculateArcLength() const {
    const double a = 2.0 * height * xScale * xScale;
    auto lengthTo = [a](double x) { return x / 2 * std::hypot(1, a * x) + std::asinh(a * x) / (2 * a); };
    return float(std::abs(lengthTo(xStart + xWidth) - lengthTo(xStart)));
}

}  // namespace quib
