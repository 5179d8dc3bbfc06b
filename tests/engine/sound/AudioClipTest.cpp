/*
 * Checks that Ogg and WAV files become the right samples and that damaged ones do no harm. Clips
 * are loaded through Assets from files that the tests write, then opened as a SampleSource and
 * read by ReadFrom. A WholeSound and a StreamedSound are also made directly, to compare the two
 * ways of decoding the same music. Wav builds small files in memory, and MendChecksums lets damage
 * get past the check of the Ogg pages.
 */
#include "engine/sound/AudioClip.h"

#include <ogg/ogg.h>

#include <cstring>
#include <random>

#include "engine/FileTest.h"
#include "engine/sound/StreamedSound.h"
#include "engine/sound/WholeSound.h"

namespace engine {
namespace {

// The file is read once and kept for all tests. Its path is relative, so they have to run in the
// folder that contains tests.
const std::string& Fifth() {
    static const std::string bytes = [] {
        std::ifstream file("tests/engine/sound/fifth.ogg", std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    }();
    return bytes;
}

/// A WAV file with this many bits per sample.
std::string Wav(int format, int bits, const std::string& data, int channels = 1) {
    // Takes the first bytes of the number as they lie in memory, which gives the low ones that WAV
    // needs on a little-endian machine.
    auto number = [](uint32_t value, int size) {
        return std::string(reinterpret_cast<const char*>(&value), size);
    };
    // The bytes of one sample for all channels together; 2 channels of 16 bits make 4.
    int block = channels * bits / 8;
    std::string header = number(format, 2) + number(channels, 2) + number(8000, 4) + number(8000 * block, 4) +
                         number(block, 2) + number(bits, 2);
    std::string chunks =
        "WAVEfmt " + number(16, 4) + header + "data" + number(uint32_t(data.size()), 4) + data;
    return "RIFF" + number(uint32_t(chunks.size()), 4) + chunks;
}

// Fills the source first, since one that decodes in pieces has nothing to read before. With a
// single channel, front and back are the same vector, so both pointers are valid. This works for
// one or two channels, not for none.
std::vector<std::vector<float>> ReadFrom(SampleSource& source, int64_t first, int count) {
    source.Fill();
    std::vector<std::vector<float>> samples(source.ChannelCount(), std::vector<float>(count));
    float* channels[] = {samples.front().data(), samples.back().data()};
    source.Read(first, count, channels);
    return samples;
}

class AudioClipTest : public FileTest {};

TEST_F(AudioClipTest, ReadsOggAndWav) {
    Write("fifth.ogg", Fifth());
    auto* fifth = Assets::Get<AudioClip>("fifth.ogg");
    EXPECT_EQ(fifth->SampleCount(), 13'230);
    EXPECT_EQ(fifth->SampleRate(), 44'100);
    EXPECT_EQ(fifth->Length(), 0.3);
    auto samples = ReadFrom(*fifth->Open(0), 0, 13'230);
    ASSERT_EQ(samples.size(), 2);
    for (size_t i = 1000; i < 12'000; ++i) {
        // The left channel is a tone of 440 Hz and the right one of 660 Hz. Vorbis doesn't keep
        // samples exactly, so they may differ a little.
        ASSERT_NEAR(samples[0][i], 0.5 * std::sin(2 * M_PI * 440 * double(i) / 44'100), 0.02);
        ASSERT_NEAR(samples[1][i], 0.5 * std::sin(2 * M_PI * 660 * double(i) / 44'100), 0.02);
    }

    float half = 0.5f;
    std::string_view halfBytes(reinterpret_cast<const char*>(&half), 4);
    // Each file holds the value 0.5 in its own format. With 8 bits, samples are unsigned around
    // 128: (0xc0 - 128) / 128 = 0.5. With 16 bits it is 0x4000 / 0x8000, low byte first. The
    // lengths are given because the data contains zeros, where a plain C string would end.
    struct {
        const char* path;
        std::string file;
    } cases[] = {{"8.wav", Wav(1, 8, "\xc0")},
                 {"16.wav", Wav(1, 16, {"\0\x40", 2})},
                 {"24.wav", Wav(1, 24, {"\0\0\x40", 3})},
                 {"float.wav", Wav(3, 32, std::string(halfBytes))},
                 {"stereo.wav", Wav(1, 16, {"\0\x40\0\x40", 4}, 2)}};
    for (const auto& [path, file] : cases) {
        Write(path, file);
        auto* clip = Assets::Get<AudioClip>(path);
        EXPECT_EQ(clip->SampleRate(), 8000) << path;
        // The stereo file has two values but one sample, as samples are counted per channel.
        ASSERT_EQ(clip->SampleCount(), 1) << path;
        for (const auto& channel : ReadFrom(*clip->Open(0), 0, 1))
            EXPECT_NEAR(channel[0], 0.5f, 0.01f) << path;
    }
}

TEST_F(AudioClipTest, MusicIsDecodedInPiecesToTheSameSamplesLoopAfterLoop) {
    Write("fifth.ogg", Fifth());
    WholeSound whole(std::make_shared<const std::string>(Fifth()), 2);
    // The stream begins at sample 5000, where the first read does.
    StreamedSound stream(world.assets.FullPath("fifth.ogg"), 2, 5000);
    // The sound has 13'230 samples and a piece 12'345, so each piece begins 885 samples earlier in
    // the loop than the one before. The seam thus falls at many different places within a piece.
    for (int64_t first = 5000; first < 500'000; first += 12'345)
        ASSERT_EQ(ReadFrom(stream, first, 12'345), ReadFrom(whole, first, 12'345)) << "from " << first;
    int64_t later = 2'000'000;  // a skip, as if nobody had listened for a while
    // Only brings the stream to the new place; what it returns here isn't compared.
    ReadFrom(stream, later, 1);
    EXPECT_EQ(ReadFrom(stream, later, 12'345), ReadFrom(whole, later, 12'345));
}

TEST_F(AudioClipTest, MusicWhoseFileHasGoneSinceIsSilence) {
    // One file doesn't exist, and the other is there but holds no Ogg data.
    for (const std::string path : {"none.ogg", "text.ogg"}) {
        Write("text.ogg", "a text");
        StreamedSound stream(world.assets.FullPath(path), 1, 100);
        EXPECT_EQ(ReadFrom(stream, 100, 3).front(), std::vector<float>(3)) << path;
        EXPECT_TRUE(stream.IsReady()) << "or its voice would wait for ever";
    }
}

/// Makes the checksums valid again, so that the damage reaches the decoder.
void MendChecksums(std::string& file) {
    for (size_t at = file.find("OggS"); at != file.npos; at = file.find("OggS", at + 1)) {
        if (at + 27 > file.size()) return;
        auto* header = reinterpret_cast<unsigned char*>(&file[at]);
        // A page has 27 fixed bytes, the last of which is the number of sizes that follow. The sum
        // of these sizes is the length of the body.
        size_t headerSize = 27 + header[26];
        size_t bodySize = 0;
        for (size_t i = 27; i < headerSize && at + i < file.size(); ++i)
            bodySize += header[i];
        // A page that was cut off is left alone, as its checksum would be taken from bytes beyond
        // the end.
        if (at + headerSize + bodySize > file.size()) return;
        // The page only points into the string, so the new checksum is written right into the
        // file's bytes.
        ogg_page page{header, long(headerSize), header + headerSize, long(bodySize)};
        ogg_page_checksum_set(&page);
    }
}

TEST_F(AudioClipTest, UnreadableSoundsAreReportedAndEmpty) {
    std::string changed = Fifth();
    // A single bit is changed and the checksum is left as it was, which must give it away. The
    // codebook below is mended instead, so that the decoder itself has to refuse it.
    changed[3000] ^= 1;
    std::string codebook = Fifth();
    codebook[3038] = 0x16;
    MendChecksums(codebook);
    std::string wav = Wav(1, 16, std::string(100, ' '));
    // Where the error is empty, only the path in front of it is compared and the wording is left
    // open.
    struct {
        const char* path;
        std::string file;
        const char* error;
    } cases[] = {
        {"empty.ogg", "", "is damaged, cut off or no Ogg file"},
        {"text.ogg", "a text", "is damaged, cut off or no Ogg file"},
        {"short.ogg", Fifth().substr(0, 5000), "is damaged, cut off or no Ogg file"},
        {"long.ogg", Fifth() + "?", "is damaged, cut off or no Ogg file"},
        {"changed.ogg", changed, "is damaged, cut off or no Ogg file"},
        {"codebook.ogg", codebook, "can't be decoded"},
        {"empty.wav", "", ""},
        {"short.wav", wav.substr(0, wav.size() - 10), ""},
        {"six.wav", Wav(1, 16, std::string(120, ' '), 6), "expected one or two channels"},
    };
    for (const auto& one : cases) {
        Write(one.path, one.file);
        // Even a file that can't be used gives a clip, one without samples, so the pointer can be
        // followed.
        EXPECT_EQ(Assets::Get<AudioClip>(one.path)->SampleCount(), 0) << one.path;
        std::string errors = TakeErrors();
        EXPECT_TRUE(errors.starts_with(std::string(one.path) + ": " + one.error)) << errors;
    }
    EXPECT_EQ(Assets::Get<AudioClip>("none.ogg")->SampleCount(), 0);
    EXPECT_EQ(TakeErrors(), "none.ogg: can't be read\n");
}

TEST_F(AudioClipTest, DamagedSoundsDoNoHarm) {
    // The seed is fixed, so every run damages the files in the same way.
    std::minstd_rand random(1);
    const std::string wav = Wav(1, 16, std::string(100, ' '), 2);
    int readable = 0;
    for (int i = 0; i < 300; ++i) {
        bool isOgg = i % 4 != 0;
        std::string file = isOgg ? Fifth() : wav;
        // Every other round changes only the first 200 bytes, so that the headers are hit often
        // and not just the sound.
        size_t range = i % 2 ? file.size() : std::min<size_t>(file.size(), 200);
        for (int changes = 1 + int(random() % 8); changes > 0; --changes)
            file[random() % range] = char(random());
        if (random() % 8 == 0) file.resize(random() % file.size());
        // Has to come after all damage, or the checksums would be wrong again.
        if (isOgg) MendChecksums(file);
        std::string path = std::to_string(i) + (isOgg ? ".ogg" : ".wav");
        Write(path, file);
        auto* clip = Assets::Get<AudioClip>(path);
        ASSERT_LT(clip->Length(), 1e6);
        // Clips that came out empty are opened and read as well. The count is more than the whole
        // sound, so reading goes past its end.
        ReadFrom(*clip->Open(0), 0, 20'000);
        readable += clip->SampleCount() > 0;
    }
    // The damage decides which errors there are, so they are dropped without a look.
    TakeErrors();
    EXPECT_GT(readable, 30) << "or the decoder has seen nothing";
}

}  // namespace
}  // namespace engine
