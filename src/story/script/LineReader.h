#pragma once

#include <string>
#include <string_view>

namespace quib {

/// Reads a line of a script from left to right. At the first mistake it remembers what was expected and
/// where, and finds nothing more: so callers needn't check after each step.
class LineReader {
public:
    explicit LineReader(std::string_view line) : line(line) {}

    // Spaces before what is asked for are skipped.
    bool IsAtEnd();
    /// A sign, or a word that doesn't go on.
    bool Take(std::string_view token);
    /// Letters, digits and "_". Empty if there are none.
    std::string_view TakeName();
    /// A variable with its "$".
    std::string TakeVariable();
    /// Up to the next space.
    std::string_view TakeWord();
    /// What stands between two quotation marks. In it, a backslash before a sign makes that a part of the
    /// text.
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
