#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Red, green, blue and alpha, each from 0 to 1, not premultiplied. In files "#ffc65c", or "#ffc65c80" with
/// alpha.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static std::optional<Color> FromHex(std::string_view text);
    std::string Hex() const;

    Color WithA(float alpha) const { return {r, g, b, alpha}; }
    /// For vertices: one byte per channel, red in the lowest, premultiplied by alpha.
    uint32_t Premultiplied() const;

    Color operator*(const Color& tint) const { return {r * tint.r, g * tint.g, b * tint.b, a * tint.a}; }
    bool operator==(const Color&) const = default;
};

}  // namespace engine
