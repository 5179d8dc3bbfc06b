#pragma once

#include <string>

namespace engine {

/// The calls that led here, innermost first, one per line: "at Lamp::OnFrame". Skips functions whose names
/// aren't in the program.
std::string StackTrace();

}  // namespace engine
