#pragma once

#include <memory>

#include "story/script/Script.h"

namespace quib {

/// Compiles a file of dialogues; see the README here for the format. Adds mistakes in the form
/// `dialogue/Garden.txt:12:5: expected <<endif>>`, and keeps everything else working. Thread-safe.
std::shared_ptr<const Script> ReadScript(std::string file, std::string_view text,
                                         std::vector<std::string>& mistakes);

}  // namespace quib
