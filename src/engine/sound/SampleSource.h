#pragma once

#include <cstdint>

namespace engine {

/// A sound as voices read it: numbered samples, one list per channel. Its loop is unrolled: the last sample
/// is followed by the first one, under the next number.
class SampleSource {
public:
    explicit SampleSource(int channelCount) : channelCount(channelCount) {}
    virtual ~SampleSource() = default;

    int ChannelCount() const { return channelCount; }  // 1 or 2

    /// Decodes what will soon be read. This is slow, so BackgroundDecoder does it. Never call it on two
    /// threads at once.
    virtual void Fill() = 0;

    /// For the audio thread, as is Read: whether the beginning has been decoded.
    virtual bool IsReady() const = 0;
    /// Voices go forward, and look back by a few samples at most. Silent where nothing is decoded yet.
    virtual void Read(int64_t first, int count, float* const* channels) = 0;

private:
    const int channelCount;
};

}  // namespace engine
