#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Asset.h"

namespace engine {

class SampleSource;

/// A sound: an .ogg or .wav file with one or two channels. One that can't be read is empty, and ends as soon
/// as it is played.
class AudioClip : public Asset {
public:
    AudioClip() : AudioClip(44100, {{}}) {}
    /// The samples go from -1 to 1, one list for each channel.
    AudioClip(int sampleRate, std::vector<std::vector<float>> channels);

    double Length() const { return double(SampleCount()) / SampleRate(); }
    int64_t SampleCount() const { return Get().count; }
    int SampleRate() const { return Get().rate; }

    /// For a voice that starts at this sample.
    std::shared_ptr<SampleSource> Open(int64_t first) const;

    // The loaders.
    static std::unique_ptr<AudioClip> LoadOgg(const std::string& path);
    static std::unique_ptr<AudioClip> LoadWav(const std::string& path);

private:
    struct Samples {
        int rate = 44100;
        int64_t count = 0;
        std::shared_ptr<SampleSource> whole;      // short ones are decoded once for all voices,
        std::shared_ptr<const std::string> file;  // music by each voice while it plays
        std::string mistake;                      // empty if all is well

        static Samples Of(int rate, std::vector<std::vector<float>> channels);
        static Samples ReadOgg(const std::string& file);
        static Samples ReadWav(const std::string& file);
    };

    static std::unique_ptr<AudioClip> Load(const std::string& path, Samples (*read)(const std::string& file));
    const Samples& Get() const;

    struct Reading;
    std::shared_ptr<const Reading> reading;
    mutable bool isErrorLogged = false;
};

}  // namespace engine
