#pragma once

#include <string_view>

namespace engine {

class Picture;

/// Takes size, corner, pivot and border from the attributes of the root, without reading the rest of the
/// text. False if there is no size that makes sense.
bool MeasureSvg(std::string_view text, Picture& picture);

}  // namespace engine
