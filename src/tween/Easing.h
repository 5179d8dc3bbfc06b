#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"

namespace quib {

enum class EasingType {
    // clang-format off
    Linear, Quadratic, Cubic, Quartic, Quintic, Sinusoidal, Exponential, Circular, Back, Bounce, Elastic,
    // clang-format on
};
BOOST_DESCRIBE_ENUM(EasingType, Linear, Quadratic, Cubic, Quartic, Quintic, Sinusoidal, Exponential, Circular,
                    Back, Bounce, Elastic)

/// At which end the movement is slow.
enum class EasingDirection { In, Out, InOut };
BOOST_DESCRIBE_ENUM(EasingDirection, In, Out, InOut)

/// How a movement speeds up and slows down: maps the fraction of the time that has passed to the fraction of
/// the way. Both go from 0 to 1, but some curves overshoot in between.
class EasingMethod {
public:
    using Curve = float (*)(float position, float first, float second);

    /// An empty method.
    constexpr EasingMethod() = default;
    constexpr EasingMethod(Curve curve, float first = 0, float second = 0)
        : curve(curve), first(first), second(second) {}

    float operator()(float position) const { return curve(position, first, second); }
    explicit operator bool() const { return curve; }
    bool operator==(const EasingMethod&) const = default;

private:
    Curve curve = nullptr;
    float first = 0;
    float second = 0;
};

namespace Easing {

extern const EasingMethod Linear;
extern const EasingMethod QuadraticIn, QuadraticOut, QuadraticInOut;
extern const EasingMethod CubicIn, CubicOut, CubicInOut;
extern const EasingMethod QuarticIn, QuarticOut, QuarticInOut;
extern const EasingMethod QuinticIn, QuinticOut, QuinticInOut;
extern const EasingMethod SinusoidalIn, SinusoidalOut, SinusoidalInOut;
extern const EasingMethod ExponentialIn, ExponentialOut, ExponentialInOut;
extern const EasingMethod CircularIn, CircularOut, CircularInOut;
extern const EasingMethod BackIn, BackOut, BackInOut;
extern const EasingMethod BounceIn, BounceOut, BounceInOut;
extern const EasingMethod ElasticIn, ElasticOut, ElasticInOut;

/// Empty if there is no such type.
EasingMethod EasingForType(EasingType type, EasingDirection direction);

inline constexpr float BackDefaultSwing = 1.70158f;  // overshoots by 10%
EasingMethod BackInCustom(float swing);
EasingMethod BackOutCustom(float swing);
EasingMethod BackInOutCustom(float swing);

inline constexpr float ElasticDefaultAmplitude = 1;
inline constexpr float ElasticDefaultPeriod = 0.3f;
EasingMethod ElasticInCustom(float amplitude, float period);
EasingMethod ElasticOutCustom(float amplitude, float period);
EasingMethod ElasticInOutCustom(float amplitude, float period);

}  // namespace Easing
}  // namespace quib
