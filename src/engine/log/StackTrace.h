#pragma once

#include <string>

namespace engine {

/// Who called whom to get here, the innermost first, one a line: "at Lamp::OnFrame". Only functions whose
/// names the program has kept.
std::string StackTrace();

}  // namespace engine
