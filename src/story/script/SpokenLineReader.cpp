/*
 * Parses a spoken line or an option by narrowing a window, `begin` to `end`, over the source's
 * current line. Tags and then the condition are cut from its end, and the speaker from its front;
 * placeholders and markup are read from what is left without cutting it. The order matters,
 * because a condition is only recognised if >> ends the window, so tags behind it have to go
 * first. Mistakes are reported to the source and reading continues, so that one pass can find
 * several.
 */
#include "story/script/SpokenLineReader.h"

#include <algorithm>

#include "story/script/LineReader.h"
#include "story/script/LineText.h"
#include "story/script/ScriptSource.h"

namespace quib {
namespace {

/// Works from the end of the line: first tags, then condition, speaker and text.
class SpokenLineReader {
public:
    SpokenLineReader(ScriptSource& source, size_t begin)
        : source(source), line(source.Line()), begin(begin), end(line.size()) {
        SkipSpaces();
    }

    SpokenLine Read(SpokenLineKind kind) {
        spoken.line.line = source.Number();
        ReadTags();
        ReadCondition(kind);
        if (kind == SpokenLineKind::Line) ReadSpeaker();
        spoken.line.text = Text();
        if (Text().empty()) source.Expect(begin, "a text");
        ReadPlaceholders();
        ReadMarkup();
        // The result is moved out, so a reader is good for one call.
        return std::move(spoken);
    }

private:
    std::string_view Text() const { return line.substr(begin, end - begin); }
    // The search can run past `end` into parts that were already cut, or find nothing. In both
    // cases the window becomes empty.
    void SkipSpaces() { begin = std::min(line.find_first_not_of(" \t", begin), end); }
    void EndAt(size_t place) {
        end = place;
        while (end > begin && (line[end - 1] == ' ' || line[end - 1] == '\t'))
            --end;
    }

    void ReadTags() {
        while (true) {
            const size_t space = Text().find_last_of(" \t");
            // A tag needs a space before it, so a line that consists of "#few" alone is text. The
            // index is valid because the window never ends in a space here.
            if (space == line.npos || Text()[space + 1] != '#') return;
            const std::string_view tag = Text().substr(space + 2);
            constexpr std::string_view naming = "line:";
            if (tag.starts_with(naming)) spoken.line.name = tag.substr(naming.size());
            // Tags are met from last to first, and inserting at the front restores their order.
            // "Two? #a #line:few" takes "line:few", which also sets the name, then "a", and ends
            // with the tags "a", "line:few".
            spoken.line.tags.insert(spoken.line.tags.begin(), std::string(tag));
            EndAt(begin + space);
        }
    }

    void ReadCondition(SpokenLineKind kind) {
        const size_t at = Text().rfind("<<");
        if (at == line.npos || !Text().ends_with(">>")) return;
        // The reader gets the line from its very start, not just the condition, so that its
        // positions can be turned into columns directly. Its text stops before the >>.
        LineReader reader(line.substr(0, end - 2));
        reader.GoTo(begin + at + 2);
        if (kind == SpokenLineKind::Line)
            reader.Fail(begin + at, "a line of its own for this command");
        else if (!reader.Take("if"))
            reader.Fail("if and a condition");
        else if (Expression condition = source.ReadExpression(reader, ">>"); !reader.HasFailed())
            spoken.condition = std::move(condition);
        source.Report(reader);
        // The command is cut even after a mistake, or else it would end up in the text.
        EndAt(begin + at);
    }

    void ReadSpeaker() {
        // The colon counts only if none of the other signs comes first, so neither markup such as
        // [a:b] nor an escaped \: makes a speaker. "Owl: Hi" gives the speaker "Owl" and leaves
        // "Hi".
        const size_t colon = Text().find_first_of(":[]{}\\");
        if (colon == 0 || colon == line.npos || Text()[colon] != ':') return;
        const std::string_view after = Text().substr(colon + 1);
        if (!after.empty() && after[0] != ' ' && after[0] != '\t') return;  // a time such as 12:30
        spoken.line.speaker = Text().substr(0, colon);
        begin += colon + 1;
        SkipSpaces();
    }

    void ReadPlaceholders() {
        for (size_t i = begin; i < end; ++i) {
            if (line[i] == '\\')
                ++i;  // an escaped character is plain text
            else if (line[i] == '{')
                i = ReadPlaceholder(i);
        }
    }

    /// Returns the position of the closing bracket.
    size_t ReadPlaceholder(size_t open) {
        // Cutting the line at `end` keeps a bracket in a tag or condition from closing this one.
        const size_t close = line.substr(0, end).find('}', open);
        if (close == line.npos) {
            source.Expect(open, "} after this, or \\{ for a bracket in the text");
            // Nothing after the open bracket can be read reliably, and this ends the caller's
            // loop.
            return end;
        }
        LineReader reader(line.substr(0, close));
        reader.GoTo(open + 1);
        Expression value = source.ReadExpression(reader, "}");
        source.Report(reader);
        const std::string_view inside = line.substr(open + 1, close - open - 1);
        if (!reader.HasFailed()) spoken.line.placeholders.push_back({std::string(inside), std::move(value)});
        return close;
    }

    void ReadMarkup() {
        LineText text;
        const LineText::Mistake mistake = text.Read(Text());
        // LineText sees only the window, so its position is counted from `begin`.
        if (!mistake.expected.empty()) source.Expect(begin + mistake.at, mistake.expected);
        spoken.words = std::move(text.text);
    }

    ScriptSource& source;
    const std::string_view line;
    size_t begin, end;  // of the unread part
    SpokenLine spoken;
};

}  // namespace

SpokenLine ReadSpokenLine(ScriptSource& source, size_t begin, SpokenLineKind kind) {
    return SpokenLineReader(source, begin).Read(kind);
}

}  // namespace quib
