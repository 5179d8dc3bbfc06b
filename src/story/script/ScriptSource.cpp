/*
 * Cleans the whole text once, then hands it out line by line and collects mistakes with their
 * file, line and column. GoToNextLine has to succeed before the line, its number or its columns
 * mean anything. Lines are views into the cleaned copy held here, so they must not outlive this
 * object.
 */
#include "story/script/ScriptSource.h"

#include <algorithm>

#include "engine/text/Utf8.h"
#include "story/script/ExpressionReader.h"
#include "story/script/LineReader.h"

namespace quib {

/// Removes control characters and invalid UTF-8, as the text renderer does, so that positions in the text
/// match.
static std::string Clean(std::string_view text) {
    std::string clean;
    clean.reserve(text.size());
    while (!text.empty()) {
        const char32_t character = engine::TakeCharacter(text);
        const bool isControl = character < 0x20 || (character >= 0x7f && character < 0xa0);
        const bool isByteOrderMark = character == 0xfeff;
        // Carriage returns are dropped too, so that Windows line endings become a plain newline.
        if (character == '\n' || character == '\t' || !(isControl || isByteOrderMark))
            engine::AppendCharacter(clean, character);
    }
    return clean;
}

ScriptSource::ScriptSource(std::string file, std::string_view text, std::vector<std::string>& mistakes)
    : file(std::move(file)), text(Clean(text)), mistakes(mistakes) {}

bool ScriptSource::GoToNextLine() {
    if (next >= text.size()) return false;
    // The last line may lack a newline; then `end` is the size of the text and `next` goes past
    // it, which ends the next call. "a\nb" gives two lines, and "a\n" just one.
    const size_t end = std::min(text.find('\n', next), text.size());
    line = std::string_view(text).substr(next, end - next);
    // If the line has nothing but spaces, the search returns npos, and adding 1 wraps to 0: the
    // line becomes empty.
    line = line.substr(0, line.find_last_not_of(" \t") + 1);
    next = end + 1;
    ++number;
    return true;
}

int ScriptSource::ColumnOf(size_t place) const {
    // Continuation bytes of UTF-8 are left out, so a character counts once. In "é:" the colon is
    // at byte 2, but in column 2 rather than 3.
    const std::string_view before = line.substr(0, place);
    return 1 +
           int(std::count_if(before.begin(), before.end(), [](char byte) { return (byte & 0xc0) != 0x80; }));
}

void ScriptSource::Expect(int inLine, int column, std::string_view expected) {
    constexpr size_t most = 100;  // in case the file isn't a script at all
    // The list holds at most 100 mistakes and one closing note from here. Entries that were in it
    // before count as well.
    if (mistakes.size() > most) return;
    if (mistakes.size() == most) return mistakes.push_back(file + ": and more mistakes");
    mistakes.push_back(file + ":" + std::to_string(inLine) + ":" + std::to_string(column) + ": expected " +
                       std::string(expected));
}

void ScriptSource::Report(const LineReader& reader) {
    if (reader.HasFailed()) Expect(reader.MistakePlace(), reader.Expected());
}

Expression ScriptSource::ReadExpression(LineReader& reader, std::string_view end) const {
    Expression expression;
    reader.IsAtEnd();  // skips spaces
    expression.line = number;
    expression.column = ColumnOf(reader.Place());
    // The namespace is needed: without it, the name would mean this member function.
    quib::ReadExpression(reader, expression);
    if (!reader.IsAtEnd()) reader.Fail(std::string(end) + ", or a sign such as and, == or +");
    return expression;
}

}  // namespace quib
