#pragma once

#include <cstdint>

namespace engine {

/// A sound as voices read it: numbered samples, one list a channel. Its loop is unrolled, so the last sample
/// is followed by the first one under the next number.
class SampleSource {
public:
    explicit SampleSource(int channelCount) : channelCount(channelCount) {}
    virtual ~SampleSource() = default;

    int ChannelCount() const { return channelCount; }  // 1 or 2

    /// Decodes what will soon be read. Takes its time, so SoundFeeder does it; never call it from two threads
    /// at once.
    virtual void Fill() = 0;

    /// The rest is for the audio thread. Whether its beginning has been decoded:
    virtual bool IsReady() const = 0;
    /// Voices go forward, and look back by a few samples at most. Silence where nothing has been decoded yet.
    virtual void Read(int64_t first, int count, float* const* channels) = 0;

private:
    const int channelCount;
};

}  // namespace engine
