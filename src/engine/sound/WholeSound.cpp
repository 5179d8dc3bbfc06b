/*
 * Serves a sound from memory as if it were repeated forever, and gives silence until Fill has
 * decoded it.
 */
#include "engine/sound/WholeSound.h"

#include <algorithm>

namespace engine {

WholeSound::WholeSound(std::vector<std::vector<float>> channels)
    : SampleSource(int(channels.size())), samples(std::move(channels)), isReady(true) {}

WholeSound::WholeSound(VorbisFile::Bytes file, int channelCount)
    : SampleSource(channelCount), file(std::move(file)) {}

void WholeSound::Fill() {
    if (isReady) return;
    VorbisFile decoder(std::move(file));
    std::vector<float*> channels;
    // The pointers outlast the growth of the outer list, as moving a vector keeps its memory.
    for (int i = 0; i < ChannelCount(); ++i)
        channels.push_back(samples.emplace_back(decoder.SampleCount()).data());
    decoder.Read(int(decoder.SampleCount()), channels.data());
    // Set last, so that another thread which sees it finds the samples complete.
    isReady = true;
}

void WholeSound::Read(int64_t first, int count, float* const* channels) {
    int64_t length = isReady ? int64_t(samples[0].size()) : 0;
    for (int done = 0; done < count;) {
        // With 100 samples, 80 from 250 on are read as 50 from 50 and 30 from 0.
        int64_t from = length ? (first + done) % length : 0;
        int piece = length ? int(std::min<int64_t>(count - done, length - from)) : count;
        for (int i = 0; i < ChannelCount(); ++i) {
            if (length)
                std::copy_n(samples[i].data() + from, piece, channels[i] + done);
            else
                std::fill_n(channels[i], count, 0.0f);
        }
        done += piece;
    }
}

}  // namespace engine
