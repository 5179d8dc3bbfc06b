/*
 * Converts colors between floats, the hex text in files and the packed bytes for vertices. Parts
 * outside 0 to 1 are clamped on the way to bytes.
 */
#include "engine/basics/Color.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

static uint32_t ToByte(float part) {
    if (!(part > 0)) return 0;  // NaN, too
    return uint32_t(std::lround(std::min(part, 1.0f) * 255));
}

std::optional<Color> Color::FromHex(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
    uint32_t bytes = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bytes, 16);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    // Without alpha the color is opaque: "#ffc65c" becomes 0xffc65cff, so red is in the highest
    // byte for both lengths.
    if (text.size() == 7) bytes = bytes << 8 | 255;
    auto part = [bytes](int shift) { return float(bytes >> shift & 255) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

std::string Color::Hex() const {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text = "#";
    for (float part : {r, g, b, a}) {
        uint32_t byte = ToByte(part);
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    // The last two digits are alpha, so only a full alpha is left out, and FromHex adds it again.
    if (text.ends_with("ff")) text.resize(7);
    return text;
}

uint32_t Color::Premultiplied() const {
    return ToByte(r * a) | ToByte(g * a) << 8 | ToByte(b * a) << 16 | ToByte(a) << 24;
}

}  // namespace engine
