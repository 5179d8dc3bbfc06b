#pragma once

#include <string>

#include "core/Engine.h"

namespace quib {

/// An angle with a unit. Treats 350 and -10 degrees as equal. Angles with different units can be combined;
/// plain numbers are in the unit of the angle they are combined with.
class Angle {
public:
    enum class AngleUnit { Undefined, Degree, Radian };

    Angle(float value, AngleUnit unit);
    static Angle FromDegrees(float value) { return {value, AngleUnit::Degree}; }
    static Angle FromRadians(float value) { return {value, AngleUnit::Radian}; }

    AngleUnit Unit() const { return unit; }
    /// From 0 up to, but not including, a full turn.
    float Degrees() const { return Get(AngleUnit::Degree); }
    float Radians() const { return Get(AngleUnit::Radian); }
    float Get(AngleUnit wanted) const;
    Angle In(AngleUnit wanted) const { return {Get(wanted), wanted}; }
    float Half() const { return Full() / 2; }
    float Full() const;

    Angle operator+(float value) const { return {angle + value, unit}; }
    Angle operator-(float value) const { return {angle - value, unit}; }
    Angle operator*(float value) const { return {angle * value, unit}; }
    Angle operator/(float value) const { return {angle / value, unit}; }
    Angle operator+(const Angle& other) const { return *this + other.Get(unit); }
    Angle operator-(const Angle& other) const { return *this - other.Get(unit); }
    /// Turned by half a turn.
    Angle operator~() const { return *this + Half(); }

    /// The shorter way to the other angle; negative is clockwise.
    float Difference(const Angle& other) const;
    Angle Distance(const Angle& other) const;
    /// The middle of the shorter way.
    static Angle Center(const Angle& first, const Angle& second);

    bool operator==(const Angle& other) const { return Get(unit) == other.Get(unit); }
    bool Opposite(const Angle& other) const { return ~*this == other; }
    /// An angle is less than those on the half turn ahead of it.
    bool operator<(const Angle& other) const { return Difference(other) > 0; }
    bool operator>(const Angle& other) const { return !(*this < other) && !(*this == other); }
    bool operator<=(const Angle& other) const { return !(*this > other); }
    bool operator>=(const Angle& other) const { return !(*this < other); }

    std::string ToString() const;

private:
    AngleUnit unit;
    float angle;
};

}  // namespace quib
