/*
 * Mixes the voices into stereo blocks and carries orders and progress between the game's thread
 * and the audio thread. Send leaves the orders under `exchange`; Render and Skip take them,
 * advance the linked voices together with the clock, and report what Receive then copies. The list
 * from `firstVoice` belongs to the rendering side, so new voices wait in `newVoices` until
 * TakeOrders links them.
 */
#include "engine/sound/Mixdown.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Mixdown::Send(const std::vector<std::pair<Voice*, Playback::Orders>>& voices, const Orders& newOrders) {
    std::lock_guard lock(exchange);
    sentOrders = newOrders;
    for (const auto& [voice, voiceOrders] : voices) {
        voice->orders = voiceOrders;
        // Handed over once only: linked twice, a voice could become its own successor, and the
        // audio thread would never leave the list. The pointer must stay valid until the voice is
        // reported as silent.
        if (!voice->isSent) newVoices.push_back(voice);
        voice->isSent = true;
    }
}

int64_t Mixdown::Receive(Voices& voices) {
    std::lock_guard lock(exchange);
    for (const auto& voice : voices)
        voice->progress = voice->reportedProgress;
    std::erase_if(voices, [](const auto& voice) { return voice->progress.isSilent; });
    return reportedClock;
}

void Mixdown::TakeOrders() {
    std::unique_lock lock(exchange, std::try_to_lock);
    if (!lock) return;
    orders = sentOrders;
    for (Voice* voice : newVoices) {
        voice->next = firstVoice;
        firstVoice = voice;
    }
    // Keeps the vector's capacity, so no memory is freed on the audio thread.
    newVoices.clear();
    for (Voice* voice = firstVoice; voice; voice = voice->next)
        voice->playback.Follow(voice->orders);
}

/// Once a voice is reported as silent, the game may delete it at any time.
void Mixdown::ReportProgress() {
    std::unique_lock lock(exchange, std::try_to_lock);
    if (!lock) return;
    reportedClock = clock;
    // `link` is the pointer that leads to the current voice, so the first one is unlinked like the
    // others. This happens under the same lock as the report, before Receive can drop the voice.
    for (Voice** link = &firstVoice; Voice* voice = *link;) {
        voice->reportedProgress = voice->playback.ReportProgress();
        if (voice->reportedProgress.isSilent)
            *link = voice->next;
        else
            link = &voice->next;
    }
}

void Mixdown::Skip(int count, bool isAlone) {
    std::unique_lock turn(rendering, std::try_to_lock);
    if (!turn && !isAlone) return;
    TakeOrders();
    loudness = IsHeard() ? rampLength : 0;
    if (orders.isClockPaused)
        StandStill();
    else
        Advance(count, nullptr);
    ReportProgress();
}

void Mixdown::Render(float* out, int count) {
    std::fill_n(out, 2 * count, 0.0f);
    std::unique_lock turn(rendering, std::try_to_lock);
    if (!turn) return;
    TakeOrders();
    for (int done = 0; done < count;)
        done += RenderBlock(out + 2 * done, count - done);
    ReportProgress();
}

/// Leaves music alone, and softly bends what would be too loud for the loudspeakers.
static float Limit(float sample) {
    constexpr float loud = 0.7f;
    float excess = std::abs(sample) - loud;
    // For 1.0 the excess is 0.3 and the result 0.7 + 0.3 * tanh(1), about 0.93. However loud the
    // input, it never passes 1.
    if (excess <= 0) return sample;
    return std::copysign(loud + (1 - loud) * std::tanh(excess / (1 - loud)), sample);
}

/// Returns the number of samples rendered.
int Mixdown::RenderBlock(float* out, int count) {
    if (orders.isClockPaused) {  // after a short fade
        if (loudness == 0) {
            StandStill();
            return count;
        }
        // Ends the block where the fade ends: with a loudness of 256 and 480 samples asked for,
        // 256 are mixed and the other 224 keep the zeros from Render.
        count = std::min(count, loudness);
    }
    count = std::min(count, Playback::maxBlockLength);
    float left[Playback::maxBlockLength] = {};
    float right[Playback::maxBlockLength] = {};
    float* const sides[] = {left, right};
    Advance(count, sides);
    for (int i = 0; i < count; ++i) {
        loudness = std::clamp(loudness + (IsHeard() ? 1 : -1), 0, rampLength);
        float volume = float(loudness) / rampLength;
        out[2 * i] = Limit(volume * left[i]);
        out[2 * i + 1] = Limit(volume * right[i]);
    }
    return count;
}

void Mixdown::StandStill() {
    for (Voice* voice = firstVoice; voice; voice = voice->next)
        voice->playback.StandStill();
}

void Mixdown::Advance(int count, float* const* sides) {
    for (Voice* voice = firstVoice; voice; voice = voice->next)
        voice->playback.Advance(clock, count, sides);
    // Moves on only now, so that all voices get the same clock for the block.
    clock += count;
}

}  // namespace engine
