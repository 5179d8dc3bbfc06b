#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "input/haptics/Rumbler.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

/// A vibration in the binary format of one console.
class SwitchBinaryVibration : public Asset {
public:
    std::vector<uint8_t> data;

private:
    BOOST_DESCRIBE_CLASS(SwitchBinaryVibration, (Asset), (data), (), ())
};

/// A rumble effect. Each curve is a list of values from 0 to 1, spread evenly over the duration and
/// interpolated linearly. A single value is constant:
///
///     {"class": "RumblePattern", "duration": 0.2, "lowFrequencyStrength": [1, 0.4, 0]}
///
/// Can also be part of any other effect.
class RumblePattern : public SpecialEffect {
public:
    using Curve = std::vector<float>;
    /// `time` goes from 0 to 1.
    static float Evaluate(const Curve& curve, float time);

    float Duration() const override { return duration; }
    Routine Perform(EffectTarget target) override;

    RumblePlatform platform = RumblePlatform::All;  // only played on these
    float duration = 0;                             // seconds
    Curve strengthFactor{1};                        // for both motors
    Curve lowFrequencyStrength{0.5f};               // the slow, heavy motor
    Curve highFrequencyStrength{0.5f};              // the fast, light motor

    // Only for devices with adjustable frequencies; ours have none.
    Curve frequencyFactor{1};
    Curve lowFrequency{160};  // in hertz
    Curve highFrequency{320};
    Ref<SwitchBinaryVibration> switchBinary;

protected:
    void OnLoaded() override;

private:
    BOOST_DESCRIBE_CLASS(RumblePattern, (SpecialEffect),
                         (platform, duration, strengthFactor, lowFrequencyStrength, highFrequencyStrength,
                          frequencyFactor, lowFrequency, highFrequency, switchBinary),
                         (), ())
};

}  // namespace quib
