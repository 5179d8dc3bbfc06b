/*
 * Implements unit conversion, normalization and comparisons on a circle. Plain numbers passed in
 * are taken to be in the angle's own unit; the overloads for a second angle convert it first and
 * then call these methods. The stored value is mutable, so that Normalize can rewrite it even from
 * const methods.
 */
#include "spare/math/Angle.h"

#include <fmt/format.h>

#include <cmath>
#include <stdexcept>

namespace quib {

float Angle::Full() const {
    return unit == AngleUnit::Degree ? 360 : 6.2831855f;
}

float Angle::Convert(float value, AngleUnit from, AngleUnit to) {
    if (from == to) return value;
    return value * (to == AngleUnit::Degree ? 57.29578f : 0.017453292f);
}

void Angle::SetUnit(AngleUnit value) {
    if (value == AngleUnit::Undefined) throw std::logic_error("Angle unit cannot be set to Undefined.");
    if (value == unit) return;
    // Get converts from the current unit, so the unit may change only afterwards.
    angle = Get(value);
    unit = value;
}

void Angle::Normalize() const {
    // fmod keeps the sign of its first argument, hence the added turn: -10 degrees becomes 350.
    angle = std::fmod(angle + Full(), Full());
}

float Angle::Get(AngleUnit wanted) const {
    Normalize();
    return Convert(angle, unit, wanted);
}

float Angle::Difference(float value) const {
    const float way = value - angle;
    if (std::abs(way) <= Half()) return way;
    // From 350 to 10 degrees, the plain way is -340, so the shorter one is 20 in the opposite
    // direction.
    return std::copysign(Full() - std::abs(way), -way);
}

Angle Angle::Distance(float value) const {
    const float way = std::abs(angle - value);
    return {way > Half() ? Full() - way : way, unit};
}

Angle Angle::Center(Angle first, Angle second) {
    const float one = first.Get(first.unit), other = second.Get(first.unit), half = first.Half();
    const float middle = (one + other) / 2;
    // For 350 and 10 degrees, the plain middle is 180, on the far side of the circle. Half a turn
    // more gives 360, the same as 0.
    return {std::abs(one - other) > half ? middle + half : middle, first.unit};
}

bool Angle::operator>(float value) const {
    Normalize();
    if (angle == value) return false;
    // Below half a turn, the half turn behind the angle wraps around zero: 90 degrees is greater
    // than values below 90 and above 270.
    if (angle < Half()) return value < angle || value > angle + Half();
    return angle - Half() < value && value <= angle;
}

std::string Angle::ToString() const {
    static constexpr const char* names[] = {"Undefined", "Degree", "Radian"};
    return fmt::format("[Angle: {} in {}s]", angle, names[int(unit)]);
}

}  // namespace quib
