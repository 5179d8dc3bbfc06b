#pragma once

namespace engine {

/// Reads a sound faster or slower. Each sample in between is a weighted sum of those around it, and the
/// weights also take out what would be too high to be heard at that speed and come back as a wrong note.
class Resampler {
public:
    static constexpr int longestReach = 16;

    /// `step`: samples of the sound for one that is heard.
    static const Resampler& For(double step);

    /// This many samples on either side of a place have a part in it.
    int Reach() const { return reach; }

    /// The first place is `fraction` of a sample behind samples[Reach() - 1].
    void Run(const float* samples, double fraction, double step, int count, float* out) const;

private:
    static constexpr int shortReach = 12;  // enough for what isn't much faster
    static constexpr int phases = 64;
    static constexpr int speeds = 9;

    void Prepare(int reach, double speed);

    int reach;
    alignas(64) float weights[phases + 1][2 * longestReach];  // by the fraction of the place
};

}  // namespace engine
