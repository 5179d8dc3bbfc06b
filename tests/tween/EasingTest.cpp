/*
 * Checks the easing curves by rules that all of them share, by single known values, and by looking
 * them up with numbers that data might contain. The shared rules run over the values of the enum,
 * so a new type is tested as soon as it is listed there, and needs a curve for each of the three
 * directions.
 */
#include "tween/Easing.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

#include "engine/fields/Enums.h"

namespace quib {
namespace {

using Easing::EasingForType;

TEST(EasingTest, EachCurveLeadsFromStartToEndAndIsTheSameBackwards) {
    const float fault = 0.002f;  // two of the curves stop 0.1% short
    for (const EnumValue& type : ValuesOf<EasingType>()) {
        SCOPED_TRACE(type.name);
        auto curve = [&](EasingDirection direction) {
            return EasingForType(EasingType(type.value), direction);
        };
        const EasingMethod in = curve(EasingDirection::In);
        const EasingMethod out = curve(EasingDirection::Out);
        const EasingMethod inOut = curve(EasingDirection::InOut);
        for (const EasingMethod& one : {in, out, inOut}) {
            EXPECT_NEAR(one(0), 0, fault);
            EXPECT_NEAR(one(1), 1, fault);
        }
        EXPECT_NEAR(inOut(0.5f), 0.5f, fault);
        // Out is In turned around, and InOut is In followed by Out, each at half size. With the
        // cubic curve, In gives 0.125 at 0.5, so Out gives 0.875 there, and InOut gives 0.0625 at
        // 0.25 and 0.9375 at 0.75.
        for (float p : {0.1f, 0.3f, 0.55f, 0.8f, 0.95f}) {
            EXPECT_NEAR(in(p), 1 - out(1 - p), 1e-5f) << p;
            EXPECT_NEAR(inOut(p / 2), in(p) / 2, 1e-5f) << p;
            EXPECT_NEAR(inOut(0.5f + p / 2), 0.5f + out(p) / 2, 1e-5f) << p;
        }
    }
}

TEST(EasingTest, KnownPoints) {
    struct Case {
        EasingMethod curve;
        float position, expected;
    };
    // The values follow from the formulas: QuinticOut is 1 - 0.5^5, SinusoidalOut at a third is
    // the sine of 30 degrees, and CircularOut at 0.4 is the root of 1 - 0.6^2.
    const std::vector<Case> cases = {
        {Easing::Linear, 0.3f, 0.3f},
        {Easing::QuadraticOut, 0.5f, 0.75f},
        {Easing::CubicIn, 0.5f, 0.125f},
        {Easing::QuarticIn, 0.5f, 0.0625f},
        {Easing::QuinticOut, 0.5f, 0.96875f},
        {Easing::SinusoidalOut, 1 / 3.f, 0.5f},
        {Easing::ExponentialIn, 0, 1 / 1024.f},
        {Easing::CircularOut, 0.4f, 0.8f},
        {Easing::BackIn, 0.5f, -0.0876975f},
        {Easing::BounceOut, 0.5f, 0.765625f},
        {Easing::ElasticOut, 0.15f, 1.3535534f},  // overshoots by far
        {Easing::ElasticInCustom(0.5f, 0.3f), 0.85f, -0.1767767f},
        {Easing::BackOutCustom(0), 0.5f, 0.875f},  // without overshoot it is a cubic curve
    };
    for (size_t i = 0; i < cases.size(); ++i)
        EXPECT_NEAR(cases[i].curve(cases[i].position), cases[i].expected, 1e-5f) << i;
}

// An unknown type gives an empty method, which has to be tested before it is called, while an
// unknown direction is treated as InOut.
TEST(EasingTest, DataMayNameAnyNumber) {
    EXPECT_FALSE(EasingForType(EasingType(11), EasingDirection::In));
    EXPECT_EQ(EasingForType(EasingType::Bounce, EasingDirection(7)), Easing::BounceInOut);
    EXPECT_EQ(EasingForType(EasingType::Linear, EasingDirection::InOut), Easing::Linear);
}

}  // namespace
}  // namespace quib
