#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace quib {

/// A property in markup, such as speed=2.
struct LineProperty {
    enum class Kind { Text, Integer, Float, Boolean };

    std::string name;
    std::string text;  // as it was written
    Kind kind = Kind::Text;
    float number = 0;  // 1 for true
};

/// Markup that applies to a range of characters or to a point between two.
struct LineAttribute {
    /// Null if there is no such property.
    const LineProperty* Find(std::string_view property) const;

    int position = 0;  // in characters (code points), like all positions in a line
    int length = 0;
    std::string name;
    std::vector<LineProperty> properties;
};

/// A line of dialogue, separated from its markup:
///
///     [expr=shock/]Don't [wave]open[/wave] that [size=2 color=red]door[/size]!
///
/// Markup ending in a slash marks a point and swallows the spaces after it. Other markup applies up to its
/// closing tag, or to the end of the line. [name=value] sets a property with the attribute's own name. Values
/// can contain spaces. A backslash makes a bracket or another sign part of the text.
class LineText {
public:
    /// Returns the first mistake and its byte position. Invalid markup stays in the text as written.
    struct Mistake {
        size_t at = 0;
        std::string expected;  // empty if nothing is wrong
    };
    Mistake Read(std::string_view text);

    /// The first attribute of this name, or null.
    const LineAttribute* Find(std::string_view attribute) const;

    /// Deletes characters, and moves or shortens the attributes accordingly.
    void Delete(int position, int length);
    /// Deletes an attribute and the characters it applies to.
    void Delete(const LineAttribute& attribute);

    /// Inserts the name before the text, as in "Owl: Who?", marked by an attribute "character" with the
    /// property "name".
    void AddSpeaker(const std::string& name);
    /// Appends the attributes for single points that the original has and this translation lacks.
    void AddMissing(const LineText& original);

    std::string text;
    std::vector<LineAttribute> attributes;  // ordered by position
};

/// Escapes brackets and backslashes in text that is inserted into a line.
std::string EscapeMarkup(std::string_view text);

}  // namespace quib
