#pragma once

#include <atomic>
#include <vector>

#include "engine/sound/SampleSource.h"
#include "engine/sound/VorbisFile.h"

namespace engine {

/// Music, decoded a few seconds ahead. Each voice has its own.
class StreamedSound final : public SampleSource {
public:
    StreamedSound(VorbisFile::Bytes file, int channelCount, int64_t first);

    void Fill() override;
    bool IsReady() const override { return decodedEnd > first; }
    void Read(int64_t first, int count, float* const* channels) override;

private:
    static constexpr int capacity = 1 << 17;  // three seconds: more than a level takes to load

    static constexpr int lookBack = 64;

    void FillPiece(int64_t from, int count);

    const VorbisFile::Bytes file;
    const int64_t first;
    std::unique_ptr<VorbisFile> decoder;
    std::vector<float> ring[2];  // each sample lies at its number modulo the capacity

    // A sample can be read from when it is below decodedEnd until neededFrom passes it.
    std::atomic<int64_t> decodedEnd;
    std::atomic<int64_t> neededFrom;
};

}  // namespace engine
