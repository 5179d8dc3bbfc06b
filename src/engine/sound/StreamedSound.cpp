/*
 * Passes decoded music through a ring from the thread that calls Fill to the one that calls Read,
 * without a lock. Fill opens the file on its first call and decodes up to `capacity` samples past
 * `neededFrom`. Read moves `neededFrom` and takes what lies below `decodedEnd`.
 */
#include "engine/sound/StreamedSound.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "engine/basics/WholeFile.h"

namespace engine {

StreamedSound::StreamedSound(std::string file, int channelCount, int64_t first)
    : SampleSource(channelCount), file(std::move(file)), first(first), decodedEnd(first), neededFrom(first) {}

void StreamedSound::Open() {
    for (int i = 0; i < ChannelCount(); ++i)
        ring[i].resize(capacity);
    std::optional<std::string> bytes = ReadWholeFile(file);
    if (!bytes) return;
    try {
        auto opened = std::make_unique<VorbisFile>(std::make_shared<const std::string>(std::move(*bytes)));
        if (opened->ChannelCount() != ChannelCount() || opened->SampleCount() <= 0) return;
        opened->Seek(first % opened->SampleCount());
        decoder = std::move(opened);
    } catch (const std::runtime_error&) {
    }
}

void StreamedSound::Fill() {
    if (ring[0].empty()) Open();
    int64_t needed = neededFrom;
    int64_t from = decodedEnd;
    if (!decoder) {
        // Counts the zeros in the ring as decoded, so that IsReady turns true and the voice
        // doesn't wait for ever.
        decodedEnd = needed + capacity;
        return;
    }
    if (needed > from) {  // its voice went on without being heard
        from = needed;
        decoder->Seek(from % decoder->SampleCount());
    }
    while (from < needed + capacity) {
        int64_t place = from % decoder->SampleCount();
        if (place == 0) decoder->Seek(0);
        // A piece stops where the music starts over and where the ring wraps, so FillPiece can
        // write it in one run.
        int64_t untilSeam = std::min(decoder->SampleCount() - place, capacity - from % capacity);
        int count = int(std::min({untilSeam, needed + capacity - from, int64_t(capacity) / 16}));
        FillPiece(from, count);
        from += count;
        // Stored after the samples are written, or Read would take them too early.
        decodedEnd = from;
    }
}

void StreamedSound::FillPiece(int64_t from, int count) {
    float* channels[2] = {};
    for (int i = 0; i < ChannelCount(); ++i)
        channels[i] = ring[i].data() + from % capacity;
    decoder->Read(count, channels);
}

void StreamedSound::Read(int64_t from, int count, float* const* channels) {
    // Keeps the last 64 samples from being overwritten, because resampled blocks overlap.
    neededFrom = std::max(from - lookBack, first);
    int64_t end = decodedEnd;
    for (int i = 0; i < ChannelCount(); ++i) {
        for (int j = 0; j < count; ++j) {
            int64_t sample = from + j;
            channels[i][j] = sample >= first && sample < end ? ring[i][sample % capacity] : 0;
        }
    }
}

}  // namespace engine
