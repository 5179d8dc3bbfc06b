#pragma once

#include <cstdint>
#include <vector>

#include "core/Engine.h"
#include "engine/drawing/Picture.h"

namespace quib {

/// Turns the shape of a picture into distances from its edge, with which a shader can draw sharp outlines and
/// glows of any width:
///
///     const std::vector<uint8_t> field = SDFGenerator::Generate(picture.Draw({64, 64}));
///
/// The edge is at 127, with 254 deep inside and 0 far outside. Uses the anti-aliased Euclidean distance
/// transform of Gustavson and Strand.
namespace SDFGenerator {

struct SDFSettings {
    // The distance in pixels at which the values stop changing. If one of these is 0, that side isn't
    // measured, and the other one uses all values from 0 to 255.
    float maxInside = 3;
    float maxOutside = 3;
    float postProcessDistance = 0;  // refines smaller distances than this
    // The alpha, from 0 to 1, at which a pixel counts as empty or full.
    float edgeMinAlpha = 0;
    float edgeMaxAlpha = 1;
};

/// One byte for each pixel, in the same order.
std::vector<uint8_t> Generate(const Pixels& pixels, const SDFSettings& settings = {});

}  // namespace SDFGenerator

}  // namespace quib
