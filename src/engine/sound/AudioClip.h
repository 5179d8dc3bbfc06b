#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/data/Asset.h"

namespace engine {

class SampleSource;

/// A sound: an .ogg or .wav file with one or two channels. One that can't be read is empty, and ends as soon
/// as it is played.
class AudioClip : public Asset {
public:
    AudioClip() : AudioClip(44100, {{}}) {}
    /// Of samples from -1 to 1, a list for each channel.
    AudioClip(int sampleRate, std::vector<std::vector<float>> channels);

    double Length() const { return double(sampleCount) / sampleRate; }
    int64_t SampleCount() const { return sampleCount; }
    int SampleRate() const { return sampleRate; }

    /// For a voice that plays it from this sample on.
    std::shared_ptr<SampleSource> Open(int64_t first) const;

    // The loaders.
    static std::unique_ptr<AudioClip> LoadOgg(const std::string& path);
    static std::unique_ptr<AudioClip> LoadWav(const std::string& path);

private:
    int sampleRate;
    int64_t sampleCount;
    std::shared_ptr<SampleSource> whole;      // short ones are decoded once for all voices,
    std::shared_ptr<const std::string> file;  // music by each voice while it plays
};

}  // namespace engine
