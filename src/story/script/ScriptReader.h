#pragma once

#include <memory>

#include "story/script/Script.h"

namespace quib {

/// Reads a file of dialogues; the README beside this shows what it looks like. All that has no mistake works.
/// Mistakes are lines such as `dialogue/Garden.txt:12:5: expected <<endif>>`, to be logged. Any thread may
/// call it.
std::shared_ptr<const Script> ReadScript(std::string file, std::string_view text,
                                         std::vector<std::string>& mistakes);

}  // namespace quib
