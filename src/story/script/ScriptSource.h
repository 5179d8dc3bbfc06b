#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "story/script/Expression.h"

namespace quib {

class LineReader;

/// The text of a script, line by line, and what is wrong with it.
class ScriptSource {
public:
    ScriptSource(std::string file, std::string_view text, std::vector<std::string>& mistakes);

    /// False at the end of the text.
    bool GoToNextLine();
    /// Without spaces at its end.
    std::string_view Line() const { return line; }
    int Number() const { return number; }
    /// The column of a byte in this line, as editors count.
    int ColumnOf(size_t place) const;

    void Expect(size_t place, std::string_view expected) { Expect(number, ColumnOf(place), expected); }
    void Expect(int inLine, int column, std::string_view expected);
    /// If the reader, which is in this line, has found a mistake.
    void Report(const LineReader& reader);

    /// Up to the end of the reader, which is called by the sign that stands there.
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
