#include "spare/math/Angle.h"

#include <fmt/format.h>

#include <cmath>
#include <numbers>
#include <stdexcept>

namespace quib {

Angle::Angle(float value, AngleUnit unit) : unit(unit), angle(value) {
    if (unit == AngleUnit::Undefined) throw std::logic_error("Angle unit cannot be set to Undefined.");
}

float Angle::Full() const {
    return unit == AngleUnit::Degree ? 360 : 2 * std::numbers::pi_v<float>;
}

float Angle::Get(AngleUnit wanted) const {
    const float turned = std::fmod(angle, Full());
    const float normal = turned < 0 ? turned + Full() : turned;
    if (wanted == unit) return normal;
    return normal * (wanted == AngleUnit::Degree ? 57.29578f : 0.017453292f);
}

float Angle::Difference(const Angle& other) const {
    const float way = other.Get(unit) - Get(unit);
    return way > Half() ? way - Full() : way <= -Half() ? way + Full() : way;
}

Angle Angle::Distance(const Angle& other) const {
    return {std::abs(Difference(other)), unit};
}

Angle Angle::Center(const Angle& first, const Angle& second) {
    return {first.Get(first.unit) + first.Difference(second) / 2, first.unit};
}

std::string Angle::ToString() const {
    return fmt::format("[Angle: {} in {}s]", angle, unit == AngleUnit::Degree ? "Degree" : "Radian");
}

}  // namespace quib
