#pragma once

#include <string>

#include "core/Engine.h"

namespace quib {

/// An angle with a unit. Treats 350 and -10 degrees as equal. Angles with different units can be combined;
/// plain numbers are in the unit of the angle they are combined with.
class Angle {
public:
    enum class AngleUnit { Undefined, Degree, Radian };  // Undefined counts as radians

    explicit Angle(AngleUnit unit) : unit(unit) {}
    Angle(float value, AngleUnit unit) : unit(unit), angle(value) {}
    static Angle FromDegrees(float value) { return {value, AngleUnit::Degree}; }
    static Angle FromRadians(float value) { return {value, AngleUnit::Radian}; }

    AngleUnit Unit() const { return unit; }
    /// Converts the angle. Throws for Undefined.
    void SetUnit(AngleUnit value);

    // Reading an angle normalizes it: from then on it is within a full turn. Only angles that are more than a
    // full turn below 0 remain negative. The second angle of a calculation or comparison isn't changed.

    void Normalize() const;
    float Get(AngleUnit wanted) const;
    float Degrees() const { return Get(AngleUnit::Degree); }
    float Radians() const { return Get(AngleUnit::Radian); }

    // These don't change the unit.

    void Set(float value, AngleUnit from) { angle = Convert(value, from, unit); }
    void SetDegrees(float value) { Set(value, AngleUnit::Degree); }
    void SetRadians(float value) { Set(value, AngleUnit::Radian); }

    float Half() const { return Full() / 2; }
    float Full() const;

    Angle operator+(float value) const { return {angle + value, unit}; }
    Angle operator-(float value) const { return {angle - value, unit}; }
    Angle operator*(float value) const { return {angle * value, unit}; }
    Angle operator/(float value) const { return {angle / value, unit}; }
    Angle operator+(Angle other) const { return *this + other.Get(unit); }
    Angle operator-(Angle other) const { return *this - other.Get(unit); }
    Angle operator*(Angle other) const { return *this * other.Get(unit); }
    Angle operator/(Angle other) const { return *this / other.Get(unit); }
    /// Turned by half a turn.
    Angle operator~() const { return *this + Half(); }

    /// The shorter way to the other angle; negative is clockwise.
    float Difference(float value) const;
    float Difference(Angle other) const { return Difference(other.Get(unit)); }
    Angle Distance(float value) const;
    Angle Distance(Angle other) const { return Distance(other.Get(unit)); }
    /// The middle of the shorter way.
    static Angle Center(Angle first, Angle second);
    bool Opposite(float value) const { return angle + Half() == value || angle == Half() + value; }
    bool Opposite(Angle other) const { return Opposite(other.Get(unit)); }

    // An angle is greater than those on the half turn behind it.

    bool operator==(float value) const { return Get(unit) == value; }
    bool operator>(float value) const;
    bool operator<(float value) const { return !(*this > value) && !(*this == value); }
    bool operator>=(float value) const { return *this > value || *this == value; }
    bool operator<=(float value) const { return !(*this > value); }
    bool operator==(Angle other) const { return *this == other.Get(unit); }
    bool operator>(Angle other) const { return *this > other.Get(unit); }
    bool operator<(Angle other) const { return *this < other.Get(unit); }
    bool operator>=(Angle other) const { return *this >= other.Get(unit); }
    bool operator<=(Angle other) const { return *this <= other.Get(unit); }

    /// For sorting: -1, 0 or 1, by the plain numbers.
    int CompareTo(float value) const { return int(angle > value) - int(angle < value); }
    int CompareTo(Angle other) const { return CompareTo(other.Get(unit)); }

    std::string ToString() const;

private:
    static float Convert(float value, AngleUnit from, AngleUnit to);

    AngleUnit unit;
    mutable float angle = 0;
};

inline bool operator<(float value, const Angle& angle) {
    return angle > value;
}
inline bool operator>(float value, const Angle& angle) {
    return angle < value;
}
inline bool operator<=(float value, const Angle& angle) {
    return angle >= value;
}
inline bool operator>=(float value, const Angle& angle) {
    return angle <= value;
}

}  // namespace quib
