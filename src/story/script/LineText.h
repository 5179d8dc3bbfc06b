#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace quib {

/// speed=2 in a piece of markup.
struct LineProperty {
    enum class Kind { Text, Whole, Real, Truth };

    std::string name;
    std::string text;  // as it was written
    Kind kind = Kind::Text;
    float number = 0;  // 1 for true
};

/// What markup says about some characters of a line, or about a place between two.
struct LineAttribute {
    /// None if it hasn't got it.
    const LineProperty* Find(std::string_view property) const;

    int position = 0;  // in characters (code points), as all places in a line
    int length = 0;
    std::string name;
    std::vector<LineProperty> properties;
};

/// A line of a dialogue, its markup taken out:
///
///     [expr=shock/]Don't [wave]open[/wave] that [size=2 color=red]door[/size]!
///
/// What ends with a slash stands for a place, and the spaces after it belong to it; all else lasts to its end
/// or that of the line. [name=value] gives the attribute a property of its own name. Values may have spaces
/// in them. A backslash before a bracket, or another sign, makes it a part of the text.
class LineText {
public:
    /// Whatever is no markup shows as it was written. Says what is wrong with it, and at which byte.
    struct Mistake {
        size_t at = 0;
        std::string expected;  // empty if nothing is wrong
    };
    Mistake Read(std::string_view text);

    /// The first one with this name, or none.
    const LineAttribute* Find(std::string_view attribute) const;

    /// Takes characters out. What stands behind them moves forward, what covers them gets shorter.
    void Delete(int position, int length);
    /// Takes an attribute out together with its characters.
    void Delete(const LineAttribute& attribute);

    /// Puts the name before the text, as in "Owl: Who?", under an attribute "character" with the property
    /// "name".
    void AddSpeaker(const std::string& name);
    /// Adds at the end what the original says in places of its own and this translation doesn't say.
    void AddMissing(const LineText& original);

    std::string text;
    std::vector<LineAttribute> attributes;  // in the order in which they begin
};

/// For a text from elsewhere that is put into a line: brackets in it stay brackets.
std::string EscapeMarkup(std::string_view text);

}  // namespace quib
