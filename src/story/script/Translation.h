#pragma once

#include "story/script/Script.h"

namespace quib {

/// The table that `TranslatedText` reads, from a copy of the script in which everything that is said was
/// translated. Lines are matched by their places in the nodes.
std::string MakeTranslationTable(const Script& original, const Script& translated,
                                 std::vector<std::string>& mistakes);

/// What a translator has to look at since the script was changed, one thing a line. A line whose words have
/// changed counts as another one.
std::vector<std::string> CompareTranslation(const Script& original, std::string_view table);

}  // namespace quib
