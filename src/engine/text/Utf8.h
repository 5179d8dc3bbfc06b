#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Takes the first character off the text. Invalid UTF-8 gives one U+FFFD for each broken sequence.
char32_t TakeCharacter(std::string_view& text);

void AppendCharacter(std::string& text, char32_t character);

}  // namespace engine
