#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/basics/Color.h"

namespace quib {

/// A colour as hue, saturation and value, for blending colours without passing through grey.
struct HSVColor {
    float hue = 0;  // 0 and 1 are red, 1/3 is green
    float saturation = 0;
    float value = 0;

    HSVColor() = default;
    HSVColor(float hue, float saturation, float value) : hue(hue), saturation(saturation), value(value) {}
    explicit HSVColor(const Color& color);

    /// The result is opaque.
    Color ToColor() const;

    struct WeightedHSVColor;

    /// Takes the shorter way round, so the hue may leave the range from 0 to 1.
    static HSVColor Lerp(const HSVColor& one, const HSVColor& two, float position);
    static HSVColor Average(const std::vector<HSVColor>& colors);
    static HSVColor WeightedAverage(const std::vector<WeightedHSVColor>& colors);

    BOOST_DESCRIBE_CLASS(HSVColor, (), (hue, saturation, value), (), ())
};

struct HSVColor::WeightedHSVColor {
    HSVColor color;
    float weight;
};

}  // namespace quib
