#include "core/math/Line.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/math/Vectors.h"

namespace quib {

Line Line::Segment(glm::vec3 start, glm::vec3 end) {
    return {start, Normalized(end - start), glm::distance(start, end)};
}

glm::vec3 Line::ClosestPointTo(glm::vec3 other) const {
    return point + direction * std::clamp(glm::dot(other - point, direction), 0.0f, length);
}

}  // namespace quib
