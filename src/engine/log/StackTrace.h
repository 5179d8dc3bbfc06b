#pragma once

#include <string>

namespace engine {

/// The calls that led here, the innermost first, one a line: "at Lamp::OnFrame". Only functions whose
/// names the program has kept.
std::string StackTrace();

}  // namespace engine
