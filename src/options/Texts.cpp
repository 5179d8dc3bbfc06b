/*
 * Compares and trims short texts without copying them, working on views and treating only ASCII
 * letters and digits specially.
 */
#include "options/Texts.h"

#include <algorithm>

namespace quib {

static bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

static char Lower(char c) {
    return c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c;
}

bool EqualsIgnoreCase(std::string_view one, std::string_view other) {
    return std::equal(one.begin(), one.end(), other.begin(), other.end(),
                      [](char a, char b) { return Lower(a) == Lower(b); });
}

int CompareNaturally(std::string_view one, std::string_view other) {
    auto takeNumber = [](std::string_view& text) {
        const auto end = std::find_if_not(text.begin(), text.end(), IsDigit);
        const std::string_view number = text.substr(0, end - text.begin());
        text.remove_prefix(number.size());
        return number;
    };
    while (!one.empty() && !other.empty()) {
        if (IsDigit(one[0]) && IsDigit(other[0])) {
            const std::string_view first = takeNumber(one);
            const std::string_view second = takeNumber(other);
            // The digit count decides first, so "a2" comes before "a10": 1 digit against 2.
            // Numbers are never converted, so long ones cannot overflow.
            if (first.size() != second.size()) return first.size() < second.size() ? -1 : 1;
            if (int difference = first.compare(second)) return difference;
            continue;
        }
        if (int difference = one.substr(0, 1).compare(other.substr(0, 1))) return difference;
        one.remove_prefix(1);
        other.remove_prefix(1);
    }
    // At least one text is used up here. The one that ended comes first, as "a" before "ab" (0 -
    // 1), and 0 means that both ended together.
    return int(!one.empty()) - int(!other.empty());
}

std::string_view Trimmed(std::string_view text) {
    static constexpr std::string_view blanks = " \t\r\n";
    // For a text of blanks, the search gives npos, which min turns into the full length. The npos
    // + 1 below then wraps to 0, giving an empty view.
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    return text.substr(0, text.find_last_not_of(blanks) + 1);
}

}  // namespace quib
