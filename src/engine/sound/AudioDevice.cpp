#include "engine/sound/AudioDevice.h"

#include <SDL.h>

#include "engine/log/Log.h"
#include "engine/sound/Mixdown.h"
#include "engine/sound/Mixer.h"

namespace engine {

AudioDevice::~AudioDevice() {
    if (!isWanted) return;
    FadeOut();
    Close();
    SDL_DelEventWatch(&HandleSdlEvent, this);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool AudioDevice::Open() {
    if (!isWanted) {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
            LogWarning("there is no sound: {0}", SDL_GetError());
            return false;
        }
        isWanted = true;
        SDL_AddEventWatch(&HandleSdlEvent, this);
    }
    if (!IsOpen() && !TryToOpen()) LogWarning("there is no sound: {0}", SDL_GetError());
    return IsOpen();
}

bool AudioDevice::TryToOpen() {
    SDL_AudioSpec wanted{};
    wanted.freq = Mixer::sampleRate;  // SDL converts if the device has another one
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;  // 23 ms: with half of it, a busy machine tears holes into the music
    wanted.callback = &Fill;
    wanted.userdata = this;
    number = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (IsOpen()) SDL_PauseAudioDevice(number, 0);
    return IsOpen();
}

void AudioDevice::Update() {
    if (!isWanted) return;
    bool isGone = IsOpen() && SDL_GetAudioDeviceStatus(number) == SDL_AUDIO_STOPPED;
    if (isGone) Close();
    if (IsOpen()) return;
    // If the system's sound service itself went down, nothing tells us when it is back.
    wasLost |= isGone;
    const bool isTimeToTry = wasLost && --framesUntilTry <= 0;
    if (!hasNewDevice.exchange(false) && !isGone && !isTimeToTry) return;
    framesUntilTry = 200;
    if (TryToOpen()) wasLost = false;
}

/// The game may end in the middle of its music, which would end with a click.
void AudioDevice::FadeOut() {
    isEnding = true;
    constexpr int longestWait = 100;  // milliseconds, in case the device has stopped asking
    for (int i = 0; i < longestWait && IsOpen() && !hasFaded; ++i)
        SDL_Delay(1);
}

void AudioDevice::Close() {
    if (IsOpen()) SDL_CloseAudioDevice(number);
    number = 0;
}

/// Called on any thread.
int AudioDevice::HandleSdlEvent(void* self, SDL_Event* event) {
    if (event->type == SDL_AUDIODEVICEADDED && !event->adevice.iscapture)
        static_cast<AudioDevice*>(self)->hasNewDevice = true;
    return 0;
}

void AudioDevice::Fill(void* self, uint8_t* out, int size) {
    auto& device = *static_cast<AudioDevice*>(self);
    auto* samples = reinterpret_cast<float*>(out);
    const int count = size / int(2 * sizeof(float));
    const bool isLast = device.isEnding;
    device.mixdown.Render(samples, count);
    if (!isLast) return;
    for (int i = 0; i < 2 * count; ++i)
        samples[i] *= device.hasFaded ? 0 : 1 - float(i / 2 + 1) / float(count);
    device.hasFaded = true;
}

}  // namespace engine
