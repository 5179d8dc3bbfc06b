#pragma once

#include <vector>

#include "engine/basics/Color.h"

namespace engine {

/// Colours and numbers spread evenly over something's length or life, straight lines between them:
/// ["#ffc65c", "#ffc65c00"] fades, [0, 1, 0] grows and shrinks. An empty one is white, or 1, all the way.
using Gradient = std::vector<Color>;
using Ramp = std::vector<float>;

/// The share of the way is from 0 to 1.
Color ValueAt(const Gradient& gradient, float share);
float ValueAt(const Ramp& ramp, float share);

}  // namespace engine
