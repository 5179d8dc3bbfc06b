/*
 * Converts colours to hue, saturation and value and back, and blends them in that form. Hue is a
 * circle, so blending treats it as an angle, while saturation and value are mixed as plain
 * numbers.
 */
#include "spare/math/HSVColor.h"

#include <algorithm>
#include <cmath>

#include "engine/log/Log.h"
#include "spare/math/Angles.h"

namespace quib {

HSVColor::HSVColor(const Color& color) {
    const auto [least, most] = std::minmax({color.r, color.g, color.b});
    const float width = most - least;
    value = most;
    // Black and greys have no hue; it stays 0, and the divisions by 0 are avoided.
    if (most <= 0 || width <= 0) return;
    saturation = width / most;
    // The strongest channel picks a third of the circle, the other two the place around it: (0, 1,
    // 0.5) gives 2 + 0.5 = 2.5 sixths.
    const float sixth = most == color.r   ? (color.g - color.b) / width
                        : most == color.g ? 2 + (color.b - color.r) / width
                                          : 4 + (color.r - color.g) / width;
    hue = sixth < 0 ? sixth / 6 + 1 : sixth / 6;
}

Color HSVColor::ToColor() const {
    const auto channel = [&](float offset) {
        // Dropping whole turns lets this accept hues outside 0 to 1, which Lerp can return.
        const float place = std::fmod(offset + (hue - std::floor(hue)) * 6, 6.0f);
        return value * (1 - saturation * std::clamp(std::min(place, 4 - place), 0.0f, 1.0f));
    };
    return {channel(5), channel(3), channel(1), 1};
}

HSVColor HSVColor::Lerp(const HSVColor& one, const HSVColor& two, float position) {
    position = std::clamp(position, 0.0f, 1.0f);
    return {LerpAngleRad(one.hue * fullTurn, two.hue * fullTurn, position) / fullTurn,
            std::lerp(one.saturation, two.saturation, position), std::lerp(one.value, two.value, position)};
}

HSVColor HSVColor::Average(const std::vector<HSVColor>& colors) {
    std::vector<WeightedHSVColor> weighted;
    for (const HSVColor& color : colors)
        weighted.push_back({color, 1});
    return WeightedAverage(weighted);
}

HSVColor HSVColor::WeightedAverage(const std::vector<WeightedHSVColor>& colors) {
    // Adds up hues as arrows on a circle. A plain average of 0.9 and 0.1 would be 0.5, the
    // opposite of red.
    float x = 0, y = 0, weights = 0;
    HSVColor sum;
    for (const auto& [color, weight] : colors) {
        x += weight * std::cos(color.hue * fullTurn);
        y += weight * std::sin(color.hue * fullTurn);
        sum.saturation += weight * color.saturation;
        sum.value += weight * color.value;
        weights += weight;
    }
    if (!Check(weights > 0, "No colors given")) return {};
    // atan2 gives half a turn either way, so negative results move up by one turn.
    const float turn = std::atan2(y, x) / fullTurn;
    return {turn < 0 ? turn + 1 : turn, sum.saturation / weights, sum.value / weights};
}

}  // namespace quib
