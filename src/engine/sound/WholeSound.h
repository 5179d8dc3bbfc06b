#pragma once

#include <atomic>
#include <vector>

#include "engine/sound/SampleSource.h"
#include "engine/sound/VorbisFile.h"

namespace engine {

/// A short sound, kept in memory for all voices that play it. A file is decoded when it is first heard.
class WholeSound final : public SampleSource {
public:
    /// One list of samples for each channel, all of the same length.
    explicit WholeSound(std::vector<std::vector<float>> channels);
    WholeSound(VorbisFile::Bytes file, int channelCount);

    void Fill() override;
    bool IsReady() const override { return isReady; }
    void Read(int64_t first, int count, float* const* channels) override;

private:
    VorbisFile::Bytes file;
    std::vector<std::vector<float>> samples;
    std::atomic<bool> isReady = false;  // nothing changes afterwards
};

}  // namespace engine
