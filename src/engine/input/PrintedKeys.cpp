/*
 * Finds what to show for a key whose print differs from a US keyboard. The key's US character is
 * looked up first and then compared with the character of the player's layout; an empty string
 * means the usual name will do.
 */
#include "engine/input/PrintedKeys.h"

#include <cctype>
#include <string_view>
#include <utility>

namespace engine {

/// 0 for keys that print nothing, and for digits: some keyboards need Shift for them, but show them all the
/// same.
static char OnUsKeyboard(Key key) {
    if (Key::A <= key && key <= Key::Z) return char('A' + int(key) - int(Key::A));
    static constexpr std::pair<Key, char> signs[] = {
        {Key::Minus, '-'},      {Key::Equals, '='},    {Key::LeftBracket, '['}, {Key::RightBracket, ']'},
        {Key::Backslash, '\\'}, {Key::Semicolon, ';'}, {Key::Apostrophe, '\''}, {Key::Backquote, '`'},
        {Key::Comma, ','},      {Key::Period, '.'},    {Key::Slash, '/'}};
    for (const auto& [sign, printed] : signs)
        if (sign == key) return printed;
    return 0;
}

std::string PrintedKeys::NameOf(Key key, uint32_t printed) {
    const char usual = OnUsKeyboard(key);
    const bool isAscii = ' ' < printed && printed < 0x7f;
    const bool isWestern = 0xa1 <= printed && printed <= 0xff && !std::isalpha(uint8_t(usual));
    if (!usual || (!isAscii && !isWestern)) return "";
    if (isAscii) {
        const char name = char(std::toupper(int(printed)));
        return name == usual ? "" : std::string(1, name);
    }
    constexpr uint32_t division = 0xf7, smallToCapital = 0x20;
    // Small letters lie 0x20 above their capitals. 0xe9 (é) becomes 0xc9 (É), which the last line
    // splits into the bytes 0xc3 and 0x89. 0xff is left out, as its capital isn't in this range.
    const bool isSmall = 0xe0 <= printed && printed <= 0xfe && printed != division;
    if (isSmall) printed -= smallToCapital;
    return {char(0xc0 | printed >> 6), char(0x80 | (printed & 0x3f))};  // in UTF-8
}

}  // namespace engine
