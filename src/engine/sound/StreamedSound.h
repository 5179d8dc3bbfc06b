#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include "engine/sound/SampleSource.h"
#include "engine/sound/VorbisFile.h"

namespace engine {

/// Music, read from its file when it plays and decoded a few seconds ahead. Each voice has its own.
class StreamedSound final : public SampleSource {
public:
    StreamedSound(std::string file, int channelCount, int64_t first);

    void Fill() override;
    bool IsReady() const override { return decodedEnd > first; }
    void Read(int64_t first, int count, float* const* channels) override;

private:
    static constexpr int capacity = 1 << 17;  // three seconds: more than a level takes to load

    static constexpr int lookBack = 64;

    void Open();
    void FillPiece(int64_t from, int count);

    const std::string file;
    const int64_t first;
    std::unique_ptr<VorbisFile> decoder;  // null if the file can't be read any more: then the music is silent
    std::vector<float> ring[2];           // each sample lies at its number modulo the capacity

    // A sample can be read once it is below decodedEnd, and until neededFrom has passed it.
    std::atomic<int64_t> decodedEnd;
    std::atomic<int64_t> neededFrom;
};

}  // namespace engine
