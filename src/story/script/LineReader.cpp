#include "story/script/LineReader.h"

#include <cctype>
#include <charconv>
#include <cmath>
#include <cstdint>

namespace quib {

static bool IsInName(char letter) {
    return std::isalnum(uint8_t(letter)) || letter == '_' || uint8_t(letter) >= 0x80;
}

static size_t CountWhile(std::string_view text, bool (*isTaken)(char)) {
    size_t count = 0;
    while (count < text.size() && isTaken(text[count]))
        ++count;
    return count;
}

bool LineReader::IsAtEnd() {
    at += CountWhile(Rest(), [](char letter) { return letter == ' ' || letter == '\t'; });
    return at == line.size();
}

bool LineReader::Take(std::string_view token) {
    if (IsAtEnd() || !Rest().starts_with(token)) return false;
    const size_t end = at + token.size();
    if (IsInName(token.back()) && end < line.size() && IsInName(line[end])) return false;
    at = end;
    return true;
}

std::string_view LineReader::TakeName() {
    if (IsAtEnd()) return {};
    const std::string_view name = Rest().substr(0, CountWhile(Rest(), &IsInName));
    at += name.size();
    return name;
}

std::string LineReader::TakeVariable() {
    const size_t length = Take("$") ? CountWhile(Rest(), &IsInName) : 0;
    if (length == 0) return Fail("$ and the name of a variable"), "";
    at += length;
    return std::string(line.substr(at - length - 1, length + 1));
}

std::string_view LineReader::TakeWord() {
    if (IsAtEnd()) return {};
    const std::string_view word = Rest().substr(0, Rest().find_first_of(" \t"));
    at += word.size();
    return word;
}

std::string LineReader::TakeQuoted() {
    const size_t begin = at;
    std::string text;
    for (size_t i = at + 1; i < line.size(); ++i) {
        if (line[i] == '"') {
            at = i + 1;
            return text;
        }
        if (line[i] == '\\' && i + 1 < line.size() && std::ispunct(uint8_t(line[i + 1]))) ++i;
        text += line[i];
    }
    Fail(begin, "another \" at the end of this text");
    return {};
}

float LineReader::TakeNumber() {
    float number = 0;
    const auto [end, error] = std::from_chars(line.data() + at, line.data() + line.size(), number);
    if (error != std::errc() || !std::isfinite(number)) return Fail("a smaller number"), 0;
    at = size_t(end - line.data());
    return number;
}

void LineReader::Fail(size_t place, std::string what) {
    if (!HasFailed()) {
        expected = std::move(what);
        mistakePlace = place;
    }
    at = line.size();
}

}  // namespace quib
