#pragma once

#include <vector>

#include "engine/basics/Color.h"

namespace engine {

/// Colours and numbers spread evenly over a length or a lifetime, and blended in between: ["#ffc65c",
/// "#ffc65c00"] fades, [0, 1, 0] grows and shrinks. An empty list is white, or 1, all the way.
using Gradient = std::vector<Color>;
using Ramp = std::vector<float>;

/// `share` goes from 0 to 1.
Color ValueAt(const Gradient& gradient, float share);
float ValueAt(const Ramp& ramp, float share);

}  // namespace engine
