#pragma once

#include <string>
#include <string_view>

namespace quib {

/// Reads a line of a script from left to right. Remembers the first mistake and returns nothing more after
/// it, so callers needn't check after each step.
class LineReader {
public:
    explicit LineReader(std::string_view line) : line(line) {}

    // Skips spaces first, like the functions below up to TakeWord.
    bool IsAtEnd();
    /// Takes a sign or a whole word.
    bool Take(std::string_view token);
    /// Takes letters, digits and "_". May return an empty name.
    std::string_view TakeName();
    /// Returns the variable including its "$".
    std::string TakeVariable();
    /// Takes everything up to the next space.
    std::string_view TakeWord();
    /// Takes the text between two quotation marks. A backslash makes the sign after it part of the text.
    std::string TakeQuoted();
    float TakeNumber();

    std::string_view Rest() const { return line.substr(at); }
    size_t Place() const { return at; }
    void GoTo(size_t place) { at = place; }

    void Fail(std::string expected) { Fail(at, std::move(expected)); }
    void Fail(size_t place, std::string expected);
    bool HasFailed() const { return !expected.empty(); }
    const std::string& Expected() const { return expected; }
    size_t MistakePlace() const { return mistakePlace; }

private:
    std::string_view line;
    size_t at = 0;
    std::string expected;
    size_t mistakePlace = 0;
};

}  // namespace quib
