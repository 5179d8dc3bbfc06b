#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "engine/basics/Color.h"

namespace engine {

/// How a curve goes from one of its values to the next.
enum class Ease { Smooth, Linear, Hold };
BOOST_DESCRIBE_ENUM(Ease, Smooth, Linear, Hold)

/// How a field changes while a clip plays: a list of numbers, vectors or colors; see Curve.h.
///
///     {"field": "Glow/SpriteRenderer.color", "colors": ["#ffc65c", "#ffc65c00"]}
struct FieldCurve {
    std::string field;  // see AnimatedField.h
    std::vector<float> numbers;
    std::vector<std::vector<float>> vectors;
    std::vector<Color> colors;
    Ease ease = Ease::Smooth;

    /// How many numbers make up a value: 1 to 4, or 0 if the lists don't fit.
    int ValueSize() const;
    void At(double frame, int frames, bool loops, float (&value)[4]) const;

private:
    int Count() const;
    const float* Value(int index) const;

    BOOST_DESCRIBE_CLASS(FieldCurve, (), (field, numbers, vectors, colors, ease), (), ())
};

}  // namespace engine
