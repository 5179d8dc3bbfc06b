#include "story/script/LineText.h"

#include <algorithm>
#include <cstdint>
#include <optional>

#include "engine/basics/ReadNumber.h"

namespace quib {
namespace {

bool IsContinuation(char byte) {
    return (byte & 0xc0) == 0x80;
}

int CountCharacters(std::string_view text) {
    return int(std::count_if(text.begin(), text.end(), [](char byte) { return !IsContinuation(byte); }));
}

/// The byte offset of a character.
size_t ByteOf(std::string_view text, int character) {
    size_t at = 0;
    for (; at < text.size(); ++at)
        if (!IsContinuation(text[at]) && character-- == 0) break;
    return at;
}

bool IsSign(char letter) {
    return letter > ' ' && letter < 0x7f && !std::isalnum(uint8_t(letter));
}

bool IsInName(char letter) {
    return std::isalnum(uint8_t(letter)) || letter == '_' || letter == '-' || uint8_t(letter) >= 0x80;
}

std::string_view Trim(std::string_view text) {
    const size_t begin = text.find_first_not_of(" \t");
    if (begin == text.npos) return {};
    return text.substr(begin, text.find_last_not_of(" \t") + 1 - begin);
}

std::string_view TakeName(std::string_view& text) {
    size_t length = 0;
    while (length < text.size() && IsInName(text[length]))
        ++length;
    const std::string_view name = text.substr(0, length);
    text = Trim(text.substr(length));
    return name;
}

LineProperty MakeProperty(std::string_view name, std::string_view text) {
    LineProperty property{std::string(name), std::string(text)};
    auto set = [&](LineProperty::Kind kind, float number) {
        property.kind = kind;
        property.number = number;
    };
    if (text == "true" || text == "false")
        set(LineProperty::Kind::Boolean, text == "true");
    else if (auto whole = engine::ReadNumber<int>(text))
        set(LineProperty::Kind::Integer, float(*whole));
    else if (auto real = engine::ReadNumber<float>(text))
        set(LineProperty::Kind::Float, *real);
    return property;
}

/// A value ends before the name of the next property, which is the word in front of the next "=".
size_t FindValueEnd(std::string_view text) {
    size_t end = text.find('=');
    if (end == text.npos) return text.size();
    auto goBack = [&](auto isPassed) {
        while (end > 0 && isPassed(text[end - 1]))
            --end;
    };
    auto isSpace = [](char letter) { return letter == ' ' || letter == '\t'; };
    goBack(isSpace);
    goBack(IsInName);
    return end;
}

/// Parses the text between brackets, such as "size=2 color=red". Null if it isn't valid markup.
std::optional<LineAttribute> ReadAttribute(std::string_view text) {
    LineAttribute attribute;
    std::string_view name = TakeName(text);
    if (name.empty()) return std::nullopt;
    attribute.name = name;
    if (!text.starts_with('=')) name = {};
    while (!text.empty()) {
        if (name.empty()) name = TakeName(text);
        if (name.empty() || !text.starts_with('=')) return std::nullopt;
        text.remove_prefix(1);
        const size_t end = FindValueEnd(text);
        attribute.properties.push_back(MakeProperty(name, Trim(text.substr(0, end))));
        text = Trim(text.substr(end));
        name = {};
    }
    return attribute;
}

class LineTextReader {
public:
    LineTextReader(std::string_view whole, LineText& result) : whole(whole), rest(whole), result(result) {}

    LineText::Mistake Read() {
        while (!rest.empty()) {
            if (rest[0] == '[' && TakeMarkup()) continue;
            if (rest[0] == '\\' && rest.size() > 1 && IsSign(rest[1])) rest.remove_prefix(1);
            if (!IsContinuation(rest[0])) ++characters;
            result.text += rest[0];
            rest.remove_prefix(1);
        }
        for (const Open& one : open) {
            LineAttribute& attribute = result.attributes[one.attribute];
            attribute.length = characters - attribute.position;
            Expect(one.at, "[/" + attribute.name + "] after this, or [" + attribute.name + "/]");
        }
        return std::move(mistake);
    }

private:
    struct Open {
        size_t attribute;
        size_t at;
    };

    bool TakeMarkup() {
        const size_t end = rest.find_first_of("[]", 1);
        const size_t at = whole.size() - rest.size();
        if (end == rest.npos || rest[end] == '[')
            return Expect(at, "] after this, or \\[ for a bracket in the text");
        std::string_view inside = Trim(rest.substr(1, end - 1));
        const bool isEnd = inside.starts_with('/');
        const bool isPlace = !isEnd && inside.ends_with('/');
        if (isPlace) inside.remove_suffix(1);
        if (!(isEnd ? Close(Trim(inside.substr(1))) : Add(Trim(inside), isPlace, at)))
            return Expect(at, isEnd ? "the beginning of what ends here"
                                    : "markup such as [name], [name=value] or [/name]");
        rest.remove_prefix(end + 1);
        if (isPlace) rest.remove_prefix(std::min(rest.find_first_not_of(" \t"), rest.size()));
        return true;
    }

    bool Add(std::string_view inside, bool isPlace, size_t at) {
        std::optional<LineAttribute> attribute = ReadAttribute(inside);
        if (!attribute) return false;
        attribute->position = characters;
        if (!isPlace) open.push_back({result.attributes.size(), at});
        result.attributes.push_back(std::move(*attribute));
        return true;
    }

    bool Close(std::string_view name) {
        for (size_t i = open.size(); i-- > 0;) {
            LineAttribute& attribute = result.attributes[open[i].attribute];
            if (attribute.name != name) continue;
            attribute.length = characters - attribute.position;
            open.erase(open.begin() + long(i));
            return true;
        }
        return false;
    }

    bool Expect(size_t at, std::string expected) {
        if (mistake.expected.empty()) mistake = {at, std::move(expected)};
        return false;
    }

    const std::string_view whole;
    std::string_view rest;
    LineText& result;
    LineText::Mistake mistake;
    int characters = 0;
    std::vector<Open> open;
};

template <class Named>
const Named* FindNamed(const std::vector<Named>& list, std::string_view name) {
    for (const Named& one : list)
        if (one.name == name) return &one;
    return nullptr;
}

}  // namespace

const LineProperty* LineAttribute::Find(std::string_view property) const {
    return FindNamed(properties, property);
}

LineText::Mistake LineText::Read(std::string_view marked) {
    text.clear();
    attributes.clear();
    return LineTextReader(marked, *this).Read();
}

const LineAttribute* LineText::Find(std::string_view attribute) const {
    return FindNamed(attributes, attribute);
}

void LineText::Delete(int position, int length) {
    const size_t begin = ByteOf(text, position);
    text.erase(begin, ByteOf(std::string_view(text).substr(begin), length));
    auto move = [&](int place) { return place <= position ? place : std::max(position, place - length); };
    for (LineAttribute& attribute : attributes) {
        const int end = move(attribute.position + attribute.length);
        attribute.position = move(attribute.position);
        attribute.length = end - attribute.position;
    }
}

void LineText::Delete(const LineAttribute& attribute) {
    const int position = attribute.position, length = attribute.length;
    attributes.erase(attributes.begin() + (&attribute - attributes.data()));
    Delete(position, length);
}

void LineText::AddSpeaker(const std::string& name) {
    const int length = CountCharacters(name) + 2;
    text.insert(0, name + ": ");
    for (LineAttribute& attribute : attributes)
        attribute.position += length;
    attributes.insert(attributes.begin(), {0, length, "character", {{"name", name}}});
}

void LineText::AddMissing(const LineText& original) {
    const int end = CountCharacters(text);
    const size_t own = attributes.size();
    for (const LineAttribute& attribute : original.attributes) {
        auto isSame = [&](const LineAttribute& one) { return one.name == attribute.name; };
        if (attribute.length > 0 || std::any_of(attributes.begin(), attributes.begin() + long(own), isSame))
            continue;
        attributes.push_back(attribute);
        attributes.back().position = end;
    }
}

std::string EscapeMarkup(std::string_view text) {
    std::string escaped;
    for (char letter : text) {
        if (letter == '[' || letter == ']' || letter == '\\') escaped += '\\';
        escaped += letter;
    }
    return escaped;
}

}  // namespace quib
