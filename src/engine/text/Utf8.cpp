/*
 * Converts between UTF-8 and code points, one character at a time; reading checks its input and
 * writing does not.
 */
#include "engine/text/Utf8.h"

namespace engine {

constexpr char32_t replacement = 0xfffd;

// The text must not be empty. At least one byte is taken each time, so a loop until it is empty
// ends.
char32_t TakeCharacter(std::string_view& text) {
    const unsigned char first = text.front();
    text.remove_prefix(1);
    if (first < 0x80) return first;
    // 0xc0, 0xc1 and what follows 0xf4 can't begin a character.
    const int following = first < 0xc2 ? -1 : first < 0xe0 ? 1 : first < 0xf0 ? 2 : first < 0xf5 ? 3 : -1;
    if (following < 0) return replacement;
    // Keeps the payload of the first byte: 5, 4 or 3 bits. E2 82 AC gives 2, then 0x82, then
    // 0x20ac.
    char32_t character = first & (0x3f >> following);
    for (int i = 0; i < following; ++i) {
        // The byte that doesn't fit stays in the text, as it may begin the next character: E2 41
        // gives U+FFFD, then "A".
        if (text.empty() || (text.front() & 0xc0) != 0x80) return replacement;
        character = character << 6 | (text.front() & 0x3f);
        text.remove_prefix(1);
    }
    // Rejects characters written with more bytes than they need: E0 80 80 gives 0, which is below
    // 0x800.
    const char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    const bool isSurrogate = character >= 0xd800 && character < 0xe000;
    return character < smallest[following] || character > 0x10ffff || isSurrogate ? replacement : character;
}

void AppendCharacter(std::string& text, char32_t character) {
    auto append = [&](char32_t byte) { text += char(byte); };
    auto appendFollowing = [&](int shift) { append(0x80 | (character >> shift & 0x3f)); };
    if (character < 0x80) {
        append(character);
    } else if (character < 0x800) {
        // 0xe9 becomes C3 A9.
        append(0xc0 | character >> 6);
        appendFollowing(0);
    } else if (character < 0x10000) {
        append(0xe0 | character >> 12);
        appendFollowing(6);
        appendFollowing(0);
    } else {
        append(0xf0 | character >> 18);
        appendFollowing(12);
        appendFollowing(6);
        appendFollowing(0);
    }
}

}  // namespace engine
