#include "engine/sound/AudioClip.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>

#include "engine/data/Assets.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/sound/StreamedSound.h"
#include "engine/sound/WholeSound.h"

namespace engine {

REGISTER_LOADER(".ogg", &AudioClip::LoadOgg)
REGISTER_LOADER(".wav", &AudioClip::LoadWav)

AudioClip::AudioClip(int sampleRate, std::vector<std::vector<float>> channels)
    : sampleRate(sampleRate),
      sampleCount(int64_t(channels.at(0).size())),
      whole(std::make_shared<WholeSound>(std::move(channels))) {}

std::shared_ptr<SampleSource> AudioClip::Open(int64_t first) const {
    if (file) return std::make_shared<StreamedSound>(*file, whole->ChannelCount(), first);
    return whole;
}

static void ExpectUsual(int sampleRate, int channelCount) {
    if (channelCount < 1 || channelCount > 2) throw std::runtime_error("expected one or two channels");
    if (sampleRate < 4000 || sampleRate > 200'000) throw std::runtime_error("has an odd sample rate");
}

/// What `read` makes of the file, or else an empty clip.
template <class Read>
static std::unique_ptr<AudioClip> Load(const std::string& path, Read read) {
    std::optional<std::string> bytes = World::Current().assets.ReadText(path);
    try {
        if (bytes) return read(std::move(*bytes));
    } catch (const std::runtime_error& error) {
        LogError("{0}: {1}", path, error.what());
    }
    return std::make_unique<AudioClip>();
}

std::unique_ptr<AudioClip> AudioClip::LoadOgg(const std::string& path) {
    return Load(path, [&](std::string bytes) {
        auto file = std::make_shared<const std::string>(std::move(bytes));
        VorbisFile decoder(file);
        ExpectUsual(decoder.SampleRate(), decoder.ChannelCount());
        auto clip = std::make_unique<AudioClip>();
        clip->sampleRate = decoder.SampleRate();
        clip->sampleCount = decoder.SampleCount();
        constexpr double longestWhole = 10;  // seconds, which take almost two megabytes a channel
        const bool isMusic = clip->Length() > longestWhole;
        if (isMusic) clip->file = std::make_shared<const std::string>(World::Current().assets.FullPath(path));
        clip->whole = std::make_shared<WholeSound>(isMusic ? nullptr : file, decoder.ChannelCount());
        return clip;
    });
}

std::unique_ptr<AudioClip> AudioClip::LoadWav(const std::string& path) {
    return Load(path, [](const std::string& bytes) {
        SDL_SetHint(SDL_HINT_WAVE_TRUNCATION, "strict");
        SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
        SDL_AudioSpec spec;
        Uint8* data = nullptr;
        Uint32 size = 0;
        if (!file || !SDL_LoadWAV_RW(file, 1, &spec, &data, &size)) throw std::runtime_error(SDL_GetError());
        std::unique_ptr<Uint8, void (*)(Uint8*)> held(data, &SDL_FreeWAV);
        ExpectUsual(spec.freq, spec.channels);

        SDL_AudioCVT converter;
        SDL_BuildAudioCVT(&converter, spec.format, spec.channels, spec.freq, AUDIO_F32SYS, spec.channels,
                          spec.freq);
        std::vector<float> samples(size_t(size) * converter.len_mult / sizeof(float) + 1);
        converter.buf = reinterpret_cast<Uint8*>(samples.data());
        converter.len = converter.len_cvt = int(size);
        std::copy_n(data, size, converter.buf);
        if (converter.needed) SDL_ConvertAudio(&converter);

        std::vector<std::vector<float>> channels(spec.channels);
        size_t count = size_t(converter.len_cvt) / sizeof(float) / spec.channels;
        for (size_t i = 0; i < count * spec.channels; ++i)
            channels[i % spec.channels].push_back(samples[i]);
        return std::make_unique<AudioClip>(spec.freq, std::move(channels));
    });
}

}  // namespace engine
