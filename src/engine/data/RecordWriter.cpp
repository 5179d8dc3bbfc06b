/*
 * Appends JSON to the caller's text while it walks through described fields. Records, lists and
 * maps share the same steps: Open writes a bracket, StartItem puts commas and line breaks before
 * each entry, and Close ends the level. The position is kept in depth and isFirstItem alone, so
 * each Open needs its Close. ValueReader understands the special forms chosen here, such as
 * "serializedData" for maps and quoted names for infinite numbers.
 */
#include "engine/data/RecordWriter.h"

#include <charconv>
#include <cmath>

#include "engine/basics/Color.h"
#include "engine/data/Assets.h"
#include "engine/fields/DescribedClass.h"
#include "engine/fields/RawJson.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

/// The length in bytes of the first character; 0 if it isn't valid UTF-8, as JSON must be.
size_t CharacterLength(std::string_view text) {
    // Past the end this gives 0, which doesn't continue a character, so one that is cut off counts
    // as invalid.
    auto byte = [&](size_t index) { return index < text.size() ? uint8_t(text[index]) : 0; };
    auto continues = [&](size_t from, size_t to) {
        for (size_t i = from; i < to; ++i)
            if (byte(i) >> 6 != 2) return false;
        return true;
    };
    uint8_t first = byte(0), second = byte(1);
    if (first < 0x80) return 1;
    if (first >= 0xc2 && first <= 0xdf) return continues(1, 2) ? 2 : 0;
    // Longer forms of characters that fit in fewer bytes. The next line finds surrogates, U+D800
    // to U+DFFF, and whatever lies beyond U+10FFFF.
    bool isTooLong = (first == 0xe0 && second < 0xa0) || (first == 0xf0 && second < 0x90);
    bool isNone = (first == 0xed && second >= 0xa0) || (first == 0xf4 && second >= 0x90);
    if (isTooLong || isNone) return 0;
    if (first >= 0xe0 && first <= 0xef) return continues(1, 3) ? 3 : 0;
    if (first >= 0xf0 && first <= 0xf4) return continues(1, 4) ? 4 : 0;
    return 0;
}

}  // namespace

void RecordWriter::Visit(Color& field) {
    WriteText(field.Hex());
}

void RecordWriter::Visit(RawJson& field) {
    // Goes in as it is, neither checked nor indented, so it must already be valid JSON.
    text += field.text.empty() ? "null" : field.text;
}

void RecordWriter::VisitNumbers(float* numbers, int count) {
    WriteNumbers(numbers, count);
}

void RecordWriter::VisitNumbers(int* numbers, int count) {
    WriteNumbers(numbers, count);
}

template <class Number>
void RecordWriter::WriteNumbers(Number* numbers, int count) {
    // Works without StartItem, so a vector stays on one line even in an indented text.
    for (int i = 0; i < count; ++i) {
        text += i == 0 ? '[' : ',';
        Visit(numbers[i]);
    }
    text += ']';
}

/// The next run of the game can only find things that have a file of their own.
void RecordWriter::Visit(const ReferenceField& field) {
    Tracked* target = field.Target();
    const std::string* path = target ? World::Current().assets.PathOf(*target) : nullptr;
    path ? WriteText(*path) : void(text += "null");
}

void RecordWriter::Visit(ListField& field) {
    Open('[');
    for (size_t i = 0; i < field.Size(); ++i) {
        StartItem();
        field.VisitItem(i, *this);
    }
    Close(']');
}

void RecordWriter::VisitOptional(ListField& field) {
    // The value stands alone, without brackets: an optional 5 is written as 5, not [5].
    field.Size() > 0 ? field.VisitItem(0, *this) : void(text += "null");
}

// A list of key and value pairs, because a JSON object could only have texts as keys:
// {"serializedData":[{"key":1,"value":"a"}]}.
void RecordWriter::Visit(MapField& field) {
    Open('{');
    WriteName("serializedData");
    Open('[');
    while (field.MoveNext()) {
        StartItem();
        Open('{');
        WriteName("key");
        field.VisitCurrentKey(*this);
        WriteName("value");
        field.VisitCurrentValue(*this);
        Close('}');
    }
    Close(']');
    Close('}');
}

void RecordWriter::Visit(RecordField& field) {
    Open('{');
    WriteFields(field.description, field.record);
    Close('}');
}

void RecordWriter::Visit(OwnedField& field) {
    const DescribedClass* description = field.Class();
    if (!description) return void(text += "null");
    Open('{');
    WriteName("class");
    WriteText(description->name);
    WriteFields(*description, field.Value());
    Close('}');
}

void RecordWriter::WriteFields(const Description& description, void* owner) {
    // Must come before the loop, as it may still change the fields that are written there.
    if (description.beforeWrite) description.beforeWrite(owner);
    for (const Field& field : description.fields) {
        WriteName(field.name);
        field.visit(owner, *this);
    }
}

void RecordWriter::WriteName(std::string_view name) {
    StartItem();
    WriteText(name);
    text += isIndented ? ": " : ":";
}

void RecordWriter::WriteText(std::string_view value) {
    text += '"';
    while (!value.empty()) {
        size_t length = CharacterLength(value);
        char letter = value[0];
        if (length == 0) {
            // Only one byte is skipped below, so reading resumes at the next one: the bytes 0xff
            // 0x41 become the replacement character and "A".
            text += "\ufffd";
        } else if (letter == '"' || letter == '\\') {
            text += {'\\', letter};
        } else if (uint8_t(letter) < 0x20) {
            static constexpr char digits[] = "0123456789abcdef";
            text += {'\\', 'u', '0', '0', digits[letter >> 4], digits[letter & 15]};
        } else {
            text += value.substr(0, length);
        }
        value.remove_prefix(length == 0 ? 1 : length);
    }
    text += '"';
}

template <class Number>
void RecordWriter::WriteNumber(Number number) {
    char digits[32];
    // Doesn't depend on the locale, and gives the shortest text that reads back equal. 32 bytes
    // are enough: a double takes at most 24.
    auto end = std::to_chars(digits, std::end(digits), number);
    text.append(digits, end.ptr);
}

template <class Real>
void RecordWriter::WriteReal(Real number) {
    if (number == 0 && std::signbit(number))
        return void(text += "-0.0");  // -0 would be read as a whole number
    if (std::isfinite(number)) return WriteNumber(number);
    // JSON has no such numbers, so they become texts, which ValueReader::ReadReal turns back.
    text += std::isnan(number) ? "\"NaN\"" : number > 0 ? "\"Infinity\"" : "\"-Infinity\"";
}

void RecordWriter::Open(char bracket) {
    text += bracket;
    ++depth;
    isFirstItem = true;
}

void RecordWriter::StartItem() {
    if (!isFirstItem) text += ',';
    isFirstItem = false;
    StartLine();
}

void RecordWriter::Close(char bracket) {
    --depth;
    // An empty container stays together as [] or {}.
    if (!isFirstItem) StartLine();
    text += bracket;
    // The closed container was itself an item of the outer one, so what follows there needs a
    // comma. In [[],1] the inner Open has set the flag to true; without this line the result would
    // be [[]1].
    isFirstItem = false;
}

void RecordWriter::StartLine() {
    if (!isIndented) return;
    text += '\n';
    text.append(size_t(depth) * 4, ' ');
}

}  // namespace engine
