#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Takes the first character off the text. What is no UTF-8 reads as U+FFFD, one for each broken sequence.
char32_t TakeCharacter(std::string_view& text);

void AppendCharacter(std::string& text, char32_t character);

}  // namespace engine
