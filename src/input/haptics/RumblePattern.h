#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "input/haptics/Rumbler.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

/// A vibration that was prepared for one console, byte for byte.
class SwitchBinaryVibration : public Asset {
public:
    std::vector<uint8_t> data;

private:
    BOOST_DESCRIBE_CLASS(SwitchBinaryVibration, (Asset), (data), (), ())
};

/// Something to be felt in the hands. Each strength goes from 0 to 1, and is a list of values that are spread
/// evenly over the duration, with even ways between them. A single one stays:
///
///     {"class": "RumblePattern", "duration": 0.2, "lowFrequencyStrength": [1, 0.4, 0]}
///
/// It can be a part of any effect, too.
class RumblePattern : public SpecialEffect {
public:
    using Curve = std::vector<float>;
    /// `time` goes from 0 to 1.
    static float Evaluate(const Curve& curve, float time);

    float Duration() const override { return duration; }
    Routine Perform(EffectTarget target) override;

    RumblePlatform platform = RumblePlatform::All;  // where it can be felt
    float duration = 0;                             // seconds
    Curve strengthFactor{1};                        // of both motors
    Curve lowFrequencyStrength{0.5f};               // the slow, heavy one
    Curve highFrequencyStrength{0.5f};              // the fast, light one

    // For devices that can do more than ours.
    Curve frequencyFactor{1};
    Curve lowFrequency{160};  // in Hertz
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
