#pragma once

#include <string_view>

namespace engine {

class Picture;

/// Reads size, corner, pivot and border from the root's attributes, without reading the rest of the text.
/// False if there is no sensible size.
bool MeasureSvg(std::string_view text, Picture& picture);

}  // namespace engine
