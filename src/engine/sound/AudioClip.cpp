/*
 * Reads sound files into clips without making the caller of a loader wait. Load gives the clip a
 * deferred read, which runs once, in a task or in the first Get, and whoever else asks meanwhile
 * waits for the same result. A file that can't be read becomes an empty sound with a message,
 * which Get logs. Open then hands out one shared source for short sounds, or a new stream for each
 * voice if the sound is long.
 */
#include "engine/sound/AudioClip.h"

#include <SDL.h>

#include <algorithm>
#include <future>
#include <stdexcept>
#include <utility>

#include "engine/basics/WholeFile.h"
#include "engine/data/Assets.h"
#include "engine/frame/Tasks.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/sound/StreamedSound.h"
#include "engine/sound/WholeSound.h"

namespace engine {

REGISTER_LOADER(".ogg", &AudioClip::LoadOgg)
REGISTER_LOADER(".wav", &AudioClip::LoadWav)

AudioClip::Samples AudioClip::Samples::Of(int rate, std::vector<std::vector<float>> channels) {
    // The length of the first channel counts for all. An empty list of channels throws here.
    const auto count = int64_t(channels.at(0).size());
    return {rate, count, std::make_shared<WholeSound>(std::move(channels)), nullptr, ""};
}

struct AudioClip::Reading {
    std::shared_future<Samples> samples;  // read by a task, or by the first caller who needs them sooner
};

AudioClip::AudioClip(int sampleRate, std::vector<std::vector<float>> channels) {
    // A promise that is already kept lets Get treat samples from memory like those from a file.
    std::promise<Samples> known;
    known.set_value(Samples::Of(sampleRate, std::move(channels)));
    reading = std::make_shared<Reading>(Reading{known.get_future()});
}

const AudioClip::Samples& AudioClip::Get() const {
    // This may decode the whole file on the calling thread if no task has begun to. The result
    // lives in the shared state, so the reference holds as long as the clip keeps its reading.
    const Samples& known = reading->samples.get();
    if (!known.mistake.empty() && !std::exchange(isErrorLogged, true))
        LogError("{0}: {1}", Path(), known.mistake);
    return known;
}

std::shared_ptr<SampleSource> AudioClip::Open(int64_t first) const {
    const Samples& known = Get();
    // A stream has a position of its own and belongs to one voice. The whole sound is shared, so
    // the first sample plays no part there.
    if (known.file) return std::make_shared<StreamedSound>(*known.file, known.whole->ChannelCount(), first);
    return known.whole;
}

// Throws what Load catches, so the text ends up as the mistake of the clip.
static void ExpectUsual(int sampleRate, int channelCount) {
    if (channelCount < 1 || channelCount > 2) throw std::runtime_error("expected one or two channels");
    if (sampleRate < 4000 || sampleRate > 200'000) throw std::runtime_error("has an odd sample rate");
}

/// Doesn't wait for the file: the first scenes load hundreds of clips, long before most are heard.
std::unique_ptr<AudioClip> AudioClip::Load(const std::string& path, Samples (*read)(const std::string&)) {
    auto clip = std::make_unique<AudioClip>();
    const Assets& assets = World::Current().assets;
    if (!assets.Has(path)) {
        assets.ReadText(path);  // logs the error
        // It still has the samples of the default constructor: one channel with nothing in it.
        return clip;
    }
    // Deferred means that no thread starts here: the read runs inside the first get. The full path
    // is found now, so the read doesn't need the assets.
    auto samples = std::async(std::launch::deferred, [read, file = assets.FullPath(path)] {
        try {
            return read(file);
        } catch (const std::runtime_error& error) {
            // An exception that left this function would be kept in the future and thrown again by
            // every Get.
            Samples none = Samples::Of(44100, {{}});
            none.mistake = error.what();
            return none;
        }
    });
    clip->reading = std::make_shared<Reading>(Reading{std::move(samples)});
    Tasks& tasks = World::Current().tasks;
    // Asking for the samples is what makes the task decode them. The error is left to a call in
    // the next frame, since isErrorLogged has no lock, and by then the clip may be gone.
    tasks.Run([&tasks, samples = clip->reading->samples, clip = Ref<const AudioClip>(clip.get())] {
        if (samples.get().mistake.empty()) return;
        tasks.CallNextFrame([clip] {
            if (clip) clip->Get();
        });
    });
    return clip;
}

std::unique_ptr<AudioClip> AudioClip::LoadOgg(const std::string& path) {
    return Load(path, &Samples::ReadOgg);
}

std::unique_ptr<AudioClip> AudioClip::LoadWav(const std::string& path) {
    // Makes SDL refuse a file whose data is cut short. It is set before the read is even queued.
    SDL_SetHint(SDL_HINT_WAVE_TRUNCATION, "strict");
    return Load(path, &Samples::ReadWav);
}

AudioClip::Samples AudioClip::Samples::ReadOgg(const std::string& file) {
    auto bytes = std::make_shared<const std::string>(ReadWholeFile(file).value_or(""));
    VorbisFile decoder(bytes);
    ExpectUsual(decoder.SampleRate(), decoder.ChannelCount());
    Samples samples{decoder.SampleRate(), decoder.SampleCount(), nullptr, nullptr, ""};
    constexpr int longestWhole = 10;  // seconds, which take almost two megabytes a channel
    // At 44100 samples a second, a sound is music from 441001 samples on.
    const bool isMusic = samples.count > longestWhole * samples.rate;
    if (isMusic) samples.file = std::make_shared<const std::string>(file);
    // For music this holds no data and only tells Open the number of channels.
    samples.whole = std::make_shared<WholeSound>(isMusic ? nullptr : bytes, decoder.ChannelCount());
    return samples;
}

AudioClip::Samples AudioClip::Samples::ReadWav(const std::string& path) {
    const std::string bytes = ReadWholeFile(path).value_or("");
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    SDL_AudioSpec spec;
    Uint8* data = nullptr;
    Uint32 size = 0;
    // The 1 lets SDL close the file, also when loading fails.
    if (!file || !SDL_LoadWAV_RW(file, 1, &spec, &data, &size)) throw std::runtime_error(SDL_GetError());
    // Frees the data also if ExpectUsual throws.
    std::unique_ptr<Uint8, void (*)(Uint8*)> held(data, &SDL_FreeWAV);
    ExpectUsual(spec.freq, spec.channels);

    SDL_AudioCVT converter;
    SDL_BuildAudioCVT(&converter, spec.format, spec.channels, spec.freq, AUDIO_F32SYS, spec.channels,
                      spec.freq);
    // SDL converts in place, so the buffer must hold the largest stage. With 1000 bytes and a
    // len_mult of 2 that is 2000 / 4 + 1 = 501 floats; the 1 makes up for the rounding down.
    std::vector<float> samples(size_t(size) * converter.len_mult / sizeof(float) + 1);
    converter.buf = reinterpret_cast<Uint8*>(samples.data());
    // If no conversion is needed, len_cvt keeps this value and the count below is still right.
    converter.len = converter.len_cvt = int(size);
    std::copy_n(data, size, converter.buf);
    if (converter.needed) SDL_ConvertAudio(&converter);

    std::vector<std::vector<float>> channels(spec.channels);
    size_t count = size_t(converter.len_cvt) / sizeof(float) / spec.channels;
    // The channels take turns in the data: in stereo, even samples go to the first list and odd
    // ones to the second.
    for (size_t i = 0; i < count * spec.channels; ++i)
        channels[i % spec.channels].push_back(samples[i]);
    return Of(spec.freq, std::move(channels));
}

}  // namespace engine
