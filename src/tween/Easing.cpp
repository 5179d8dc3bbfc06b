/*
 * Each curve here turns the fraction of time passed into the fraction of the way, as a plain
 * function of a position and two parameters, which many of them ignore. An EasingMethod pairs a
 * pointer to such a function with the values for both parameters and passes them along when it is
 * called. Halves joins an "in" and an "out" curve into one that is slow at both ends. The named
 * constants wrap these functions, EasingForType picks among the constants, and the Custom
 * functions build methods with the caller's own parameters.
 */
#include "tween/Easing.h"

#include <cmath>
#include <numbers>

namespace quib {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

// Multiplies exponent - 1 times, because the result starts out as the base: for 3 the loop runs at
// 2 and 1 and stops at 0. The exponent has to be at least 1.
float Power(float base, int exponent) {
    float power = base;
    while (--exponent > 0)
        power *= base;
    return power;
}

float Line(float p, float, float) {
    return p;
}

template <int exponent>
float PowerIn(float p, float, float) {
    return Power(p, exponent);
}
template <int exponent>
float PowerOut(float p, float, float) {
    // PowerIn turned around in both time and way. With exponent 2, a position of 0.5 gives 1 -
    // 0.25 = 0.75.
    return 1 - Power(1 - p, exponent);
}

float SineIn(float p, float, float) {
    // Uses the sine from -90 to 0 degrees, which climbs from -1 to 0, and lifts it by 1.
    return std::sin((p - 1) * pi / 2) + 1;
}
float SineOut(float p, float, float) {
    return std::sin(p * pi / 2);
}

// DoublingIn starts 0.1% along the way, DoublingOut stops 0.1% short of the end.
float DoublingIn(float p, float, float) {
    // The value doubles with each tenth of the time and reaches exactly 1 at the end, since
    // exp2(0) is 1.
    return std::exp2(10 * (p - 1));
}
float DoublingOut(float p, float, float) {
    return 1 - std::exp2(-10 * p);
}

float CircleIn(float p, float, float) {
    // A quarter of a circle. A position above 1 would put a negative number under the root and
    // give NaN.
    return 1 - std::sqrt(1 - p * p);
}
float CircleOut(float p, float, float) {
    return std::sqrt(1 - (p - 1) * (p - 1));
}

float SwingIn(float p, float swing, float) {
    // Negative while p is below swing / (swing + 1), about 0.63 for the default swing, so the
    // movement first backs away from its goal. A swing of 0 leaves plain p cubed.
    return p * p * ((swing + 1) * p - swing);
}
float SwingOut(float p, float swing, float) {
    const float q = p - 1;
    // Equals 1 - SwingIn(1 - p), so it shoots past 1 and then comes back.
    return q * q * ((swing + 1) * q + swing) + 1;
}

float DropOut(float p, float, float) {
    // Four pieces of one parabola, each moved to its own lowest point. The factor is 2.75 squared,
    // so the first arc reaches 7.5625 * (4/11)² = 1 just where the second begins, at 0.25 + 0.75 =
    // 1. Changing one number breaks these joins.
    auto arc = [p](float middle, float lowest) { return 7.5625f * (p - middle) * (p - middle) + lowest; };
    if (p < 4 / 11.f) return arc(0, 0);
    if (p < 8 / 11.f) return arc(6 / 11.f, 0.75f);
    if (p < 10 / 11.f) return arc(9 / 11.f, 0.9375f);
    return arc(21 / 22.f, 0.984375f);
}
float DropIn(float p, float, float) {
    return 1 - DropOut(1 - p, 0, 0);
}

/// Shifts the wave so that it meets the start and the end.
float Shift(float amplitude, float period) {
    // The arcsine is defined up to 1, so smaller amplitudes need the other branch. Both agree at
    // amplitude 1, where asin(1) is a quarter turn: a period of 0.3 gives 0.075.
    return amplitude < 1 ? period / 4 : period / (2 * pi) * std::asin(1 / amplitude);
}
float RubberIn(float p, float amplitude, float period) {
    // The ends are returned exactly, because at 0 the wave has merely faded to 1/1024 of its
    // amplitude. The period is a divisor below and must not be 0.
    if (p == 0 || p == 1) return p;
    const float q = p - 1;
    return amplitude * std::exp2(10 * q) * std::sin((q - Shift(amplitude, period)) * -2 * pi / period);
}
float RubberOut(float p, float amplitude, float period) {
    if (p == 0 || p == 1) return p;
    // A fading wave around 1. With amplitude 1 and period 0.3, position 0.15 gives 0.354 * 1 + 1,
    // about 1.35.
    return amplitude * std::exp2(-10 * p) * std::sin((p - Shift(amplitude, period)) * 2 * pi / period) + 1;
}

/// One curve for the first half of the way, another for the second.
template <EasingMethod::Curve in, EasingMethod::Curve out>
float Halves(float p, float first, float second) {
    // Each half runs its curve over the full 0 to 1 and scales the result down. With the quadratic
    // curves, 0.25 gives 0.25 / 2 = 0.125 and 0.75 gives 0.75 / 2 + 0.5 = 0.875. Both curves get
    // the same two parameters.
    return p <= 0.5f ? in(2 * p, first, second) / 2 : out(2 * p - 1, first, second) / 2 + 0.5f;
}

}  // namespace

namespace Easing {

// Built at compile time, so static objects in other source files can use these constants whatever
// the order of initialization.
constinit const EasingMethod Linear = Line;
constinit const EasingMethod QuadraticIn = PowerIn<2>;
constinit const EasingMethod QuadraticOut = PowerOut<2>;
constinit const EasingMethod QuadraticInOut = Halves<PowerIn<2>, PowerOut<2>>;
constinit const EasingMethod CubicIn = PowerIn<3>;
constinit const EasingMethod CubicOut = PowerOut<3>;
constinit const EasingMethod CubicInOut = Halves<PowerIn<3>, PowerOut<3>>;
constinit const EasingMethod QuarticIn = PowerIn<4>;
constinit const EasingMethod QuarticOut = PowerOut<4>;
constinit const EasingMethod QuarticInOut = Halves<PowerIn<4>, PowerOut<4>>;
constinit const EasingMethod QuinticIn = PowerIn<5>;
constinit const EasingMethod QuinticOut = PowerOut<5>;
constinit const EasingMethod QuinticInOut = Halves<PowerIn<5>, PowerOut<5>>;
constinit const EasingMethod SinusoidalIn = SineIn;
constinit const EasingMethod SinusoidalOut = SineOut;
constinit const EasingMethod SinusoidalInOut = Halves<SineIn, SineOut>;
constinit const EasingMethod ExponentialIn = DoublingIn;
constinit const EasingMethod ExponentialOut = DoublingOut;
constinit const EasingMethod ExponentialInOut = Halves<DoublingIn, DoublingOut>;
constinit const EasingMethod CircularIn = CircleIn;
constinit const EasingMethod CircularOut = CircleOut;
constinit const EasingMethod CircularInOut = Halves<CircleIn, CircleOut>;
constinit const EasingMethod BackIn = {SwingIn, BackDefaultSwing};
constinit const EasingMethod BackOut = {SwingOut, BackDefaultSwing};
constinit const EasingMethod BackInOut = {Halves<SwingIn, SwingOut>, BackDefaultSwing};
constinit const EasingMethod BounceIn = DropIn;
constinit const EasingMethod BounceOut = DropOut;
constinit const EasingMethod BounceInOut = Halves<DropIn, DropOut>;
constinit const EasingMethod ElasticIn = {RubberIn, ElasticDefaultAmplitude, ElasticDefaultPeriod};
constinit const EasingMethod ElasticOut = {RubberOut, ElasticDefaultAmplitude, ElasticDefaultPeriod};
constinit const EasingMethod ElasticInOut = {Halves<RubberIn, RubberOut>, ElasticDefaultAmplitude,
                                             ElasticDefaultPeriod};

EasingMethod EasingForType(EasingType type, EasingDirection direction) {
    auto choose = [direction](EasingMethod in, EasingMethod out, EasingMethod inOut) {
        if (direction == EasingDirection::In) return in;
        // Anything other than In and Out counts as InOut.
        return direction == EasingDirection::Out ? out : inOut;
    };
    switch (type) {
        // The direction makes no difference to a straight line.
        case EasingType::Linear: return Linear;
        case EasingType::Quadratic: return choose(QuadraticIn, QuadraticOut, QuadraticInOut);
        case EasingType::Cubic: return choose(CubicIn, CubicOut, CubicInOut);
        case EasingType::Quartic: return choose(QuarticIn, QuarticOut, QuarticInOut);
        case EasingType::Quintic: return choose(QuinticIn, QuinticOut, QuinticInOut);
        case EasingType::Sinusoidal: return choose(SinusoidalIn, SinusoidalOut, SinusoidalInOut);
        case EasingType::Exponential: return choose(ExponentialIn, ExponentialOut, ExponentialInOut);
        case EasingType::Circular: return choose(CircularIn, CircularOut, CircularInOut);
        case EasingType::Back: return choose(BackIn, BackOut, BackInOut);
        case EasingType::Bounce: return choose(BounceIn, BounceOut, BounceInOut);
        case EasingType::Elastic: return choose(ElasticIn, ElasticOut, ElasticInOut);
    }
    // Reached by a number outside the enum, for instance one cast from data. The empty method
    // converts to false and holds a null pointer, so test it before calling it.
    return {};
}

// Compares equal to BackIn if the swing is the default one, because methods are compared by
// function and parameters.
EasingMethod BackInCustom(float swing) {
    return {SwingIn, swing};
}
EasingMethod BackOutCustom(float swing) {
    return {SwingOut, swing};
}
EasingMethod BackInOutCustom(float swing) {
    return {Halves<SwingIn, SwingOut>, swing};
}

// The values are stored as given and first used when the curve is called.
EasingMethod ElasticInCustom(float amplitude, float period) {
    return {RubberIn, amplitude, period};
}
EasingMethod ElasticOutCustom(float amplitude, float period) {
    return {RubberOut, amplitude, period};
}
EasingMethod ElasticInOutCustom(float amplitude, float period) {
    return {Halves<RubberIn, RubberOut>, amplitude, period};
}

}  // namespace Easing
}  // namespace quib
