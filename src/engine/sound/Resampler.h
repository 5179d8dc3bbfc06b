#pragma once

namespace engine {

/// Plays a sound faster or slower. Each output sample is a weighted sum of the samples around its place. The
/// weights also remove frequencies that are too high for that speed, which would come back as wrong notes.
class Resampler {
public:
    static constexpr int maxReach = 16;

    /// `step`: samples of the sound per sample heard.
    static const Resampler& For(double step);

    /// How many samples on either side of a place contribute.
    int Reach() const { return reach; }

    /// The first place is `fraction` of a sample after samples[Reach() - 1].
    void Run(const float* samples, double fraction, double step, int count, float* out) const;

private:
    static constexpr int shortReach = 12;  // enough near the original speed
    static constexpr int phases = 64;
    static constexpr int speeds = 9;

    void Prepare(int reach, double speed);

    int reach;
    alignas(64) float weights[phases + 1][2 * maxReach];  // by the fraction of the place
};

}  // namespace engine
