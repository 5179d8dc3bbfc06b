/*
 * Compares two names letter by letter in lower case; different lengths never match.
 */
#include "core/data/Names.h"

#include <algorithm>
#include <cctype>

namespace quib {

bool IsSameName(std::string_view one, std::string_view other) {
    // Unsigned, because std::tolower is undefined for negative letters.
    return std::ranges::equal(one, other, [](unsigned char letter, unsigned char otherLetter) {
        return std::tolower(letter) == std::tolower(otherLetter);
    });
}

}  // namespace quib
