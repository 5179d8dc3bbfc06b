#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "story/script/Expression.h"

namespace quib {

class LineReader;

/// The text of a script, line by line, and the list of its mistakes.
class ScriptSource {
public:
    ScriptSource(std::string file, std::string_view text, std::vector<std::string>& mistakes);

    /// Returns false at the end of the text.
    bool GoToNextLine();
    /// Without trailing spaces.
    std::string_view Line() const { return line; }
    int Number() const { return number; }
    /// Converts a byte position in this line to a column, as editors count them.
    int ColumnOf(size_t place) const;

    void Expect(size_t place, std::string_view expected) { Expect(number, ColumnOf(place), expected); }
    void Expect(int inLine, int column, std::string_view expected);
    /// Reports the mistake the reader has found in this line, if any.
    void Report(const LineReader& reader);

    /// Reads up to the end of the reader's text. `end` is the sign that follows there, for the error message.
    Expression ReadExpression(LineReader& reader, std::string_view end) const;

private:
    const std::string file;
    const std::string text;
    std::vector<std::string>& mistakes;
    size_t next = 0;
    std::string_view line;
    int number = 0;
};

}  // namespace quib
