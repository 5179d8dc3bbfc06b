#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

/// Decodes an Ogg Vorbis file of one or two channels.
class VorbisFile {
public:
    using Bytes = std::shared_ptr<const std::string>;

    /// Throws an std::runtime_error if the file is damaged or incomplete.
    explicit VorbisFile(Bytes bytes);
    ~VorbisFile();

    int ChannelCount() const { return channelCount; }
    int SampleRate() const { return sampleRate; }
    int64_t SampleCount() const { return sampleCount; }

    void Seek(int64_t sample);
    /// Fills `count` samples, with silence after the end.
    void Read(int count, float* const* channels);

private:
    struct Decoder;

    std::unique_ptr<Decoder> decoder;
    int channelCount = 0;
    int sampleRate = 0;
    int64_t sampleCount = 0;
};

}  // namespace engine
