/*
 * Gives tests a mixer to listen to and simple measures of what they hear. Sine makes the material
 * for clips, Hear renders the mixer's next samples, and Loudest and Steepest judge them. As Hear
 * moves the mixer on, each call continues where the last one ended.
 */
#pragma once

#include <cmath>
#include <numbers>

#include "engine/EngineTest.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioOutput.h"
#include "engine/sound/Mixer.h"

namespace engine {

/// For tests that listen. Hear replaces the sound device.
class SoundTest : public EngineTest {
protected:
    static constexpr int rate = Mixer::sampleRate;

    // Starts at zero and peaks at 0.5, though the samples may just miss the peak.
    static std::vector<float> Sine(int count, double frequency, int sampleRate = rate) {
        std::vector<float> samples(count);
        for (int i = 0; i < count; ++i)
            samples[i] = 0.5f * float(std::sin(2 * std::numbers::pi * frequency * i / sampleRate));
        return samples;
    }

    /// What the left loudspeaker plays next.
    std::vector<float> Hear(int count) {
        // Left and right alternate, two values for each of the count samples.
        std::vector<float> both = mixer.Render(count);
        std::vector<float> left(count);
        for (int i = 0; i < count; ++i)
            left[i] = both[2 * i];
        return left;
    }

    // Counts negative peaks too; 0 if there are no samples.
    static float Loudest(const std::vector<float>& samples) {
        float loudest = 0;
        for (float sample : samples)
            loudest = std::max(loudest, std::abs(sample));
        return loudest;
    }

    /// The largest difference between neighbouring samples.
    static float Steepest(const std::vector<float>& samples) {
        // Stays 0 for fewer than two samples.
        float steepest = 0;
        for (size_t i = 1; i < samples.size(); ++i)
            steepest = std::max(steepest, std::abs(samples[i] - samples[i - 1]));
        return steepest;
    }

    Mixer& mixer = world.Part<Mixer>();
};

}  // namespace engine
