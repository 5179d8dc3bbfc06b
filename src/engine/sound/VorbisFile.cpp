/*
 * Decodes an Ogg Vorbis file that lies in memory. The constructor checks the pages, opens the file
 * through callbacks that read from the shared bytes, and throws at the first thing it can't
 * accept. Afterwards Read goes on from where the last Read or Seek left off.
 */
#include "engine/sound/VorbisFile.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace engine {

struct VorbisFile::Decoder {
    explicit Decoder(Bytes bytes) : bytes(std::move(bytes)) {}
    ~Decoder() { ov_clear(&file); }

    static size_t Read(void* to, size_t size, size_t count, void* self) {
        auto& decoder = *static_cast<Decoder*>(self);
        size_t length = std::min(size * count, decoder.bytes->size() - decoder.place);
        std::memcpy(to, decoder.bytes->data() + decoder.place, length);
        decoder.place += length;
        return length / size;
    }
    static int Seek(void* self, ogg_int64_t offset, int from) {
        auto& decoder = *static_cast<Decoder*>(self);
        int64_t size = int64_t(decoder.bytes->size());
        int64_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? int64_t(decoder.place) : size;
        // Compared without adding, so a huge offset can't overflow. At place 40 of 100 bytes,
        // SEEK_CUR allows -40 to 60.
        if (offset < -start || offset > size - start) return -1;
        decoder.place = size_t(start + offset);
        return 0;
    }
    static long Tell(void* self) { return long(static_cast<Decoder*>(self)->place); }

    const Bytes bytes;
    size_t place = 0;
    // Zeroed, so the destructor can clear it even if the constructor throws before the file is
    // opened.
    OggVorbis_File file{};
};

/// The decoder makes the best of a damaged file, which then sounds odd and has an odd length. Every page has
/// a checksum, so the damage can be found here.
static void ExpectWholePages(const std::string& bytes) {
    ogg_sync_state sync;
    ogg_sync_init(&sync);
    std::copy(bytes.begin(), bytes.end(), ogg_sync_buffer(&sync, long(bytes.size())));
    ogg_sync_wrote(&sync, long(bytes.size()));
    ogg_page page;
    size_t place = 0;
    bool isComplete = false;
    while (long length = ogg_sync_pageseek(&sync, &page)) {
        // Negative means that bytes were skipped to find a page, as after a wrong checksum. 0,
        // which ends the loop, means that no whole page is left.
        if (length < 0) break;
        place += size_t(length);
        // The last page decides: in a file cut off between two pages it doesn't end the stream.
        isComplete = ogg_page_eos(&page);
    }
    ogg_sync_clear(&sync);
    if (!isComplete || place < bytes.size()) throw std::runtime_error("is damaged, cut off or no Ogg file");
}

VorbisFile::VorbisFile(Bytes bytes) : decoder(std::make_unique<Decoder>(bytes)) {
    ExpectWholePages(*bytes);
    ov_callbacks callbacks{&Decoder::Read, &Decoder::Seek, nullptr, &Decoder::Tell};
    if (ov_open_callbacks(decoder.get(), &decoder->file, nullptr, 0, callbacks) != 0)
        throw std::runtime_error("is no Vorbis file");
    vorbis_info& info = *ov_info(&decoder->file, -1);
    // With unusable codebooks this fails the first time, and divides by zero the second time.
    vorbis_dsp_state attempt;
    if (vorbis_synthesis_init(&attempt, &info) != 0) throw std::runtime_error("can't be decoded");
    vorbis_dsp_clear(&attempt);
    channelCount = info.channels;
    sampleRate = int(info.rate);
    sampleCount = ov_pcm_total(&decoder->file, -1);
    // Two files joined end to end pass the check of the pages, but the second may have another
    // rate or channel count.
    if (ov_streams(&decoder->file) != 1) throw std::runtime_error("has several sounds in it");
}

VorbisFile::~VorbisFile() = default;

void VorbisFile::Seek(int64_t sample) {
    ov_pcm_seek(&decoder->file, sample);
}

void VorbisFile::Read(int count, float* const* channels) {
    int done = 0;
    while (done < count) {
        float** decoded = nullptr;
        // This often gives less than was asked for, in memory of the decoder's own: hence the loop
        // and the copying.
        long got = ov_read_float(&decoder->file, &decoded, count - done, nullptr);
        // After a gap in the data decoding can go on; the end and real errors leave the loop.
        if (got == OV_HOLE) continue;
        if (got <= 0) break;
        for (int i = 0; i < channelCount; ++i)
            std::copy_n(decoded[i], got, channels[i] + done);
        done += int(got);
    }
    for (int i = 0; i < channelCount; ++i)
        std::fill(channels[i] + done, channels[i] + count, 0.0f);
}

}  // namespace engine
