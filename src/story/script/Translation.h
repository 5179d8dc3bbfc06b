#pragma once

#include "story/script/Script.h"

namespace quib {

/// Creates the table that `TranslatedText` reads, from a translated copy of the script. Lines are matched by
/// their order within each node.
std::string MakeTranslationTable(const Script& original, const Script& translated,
                                 std::vector<std::string>& mistakes);

/// Lists what a translator has to check after the script was changed. A line whose wording has changed counts
/// as a new one.
std::vector<std::string> CompareTranslation(const Script& original, std::string_view table);

}  // namespace quib
