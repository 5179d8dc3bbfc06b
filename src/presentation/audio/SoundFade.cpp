/*
 * Computes a linear fade from its start time whenever it is asked, so nothing has to run per
 * frame.
 */
#include "presentation/audio/SoundFade.h"

#include <algorithm>
#include <cmath>

#include "engine/basics/Time.h"
#include "engine/frame/World.h"

namespace quib {

static double PlayerTime() {
    return World::Current().time.Exact(Clock::Unscaled);
}

SoundFade SoundFade::In(double seconds) {
    SoundFade fade;
    fade.from = 0;
    fade.startTime = PlayerTime();
    fade.duration = seconds;
    return fade;
}

void SoundFade::Start(float newTo, double seconds) {
    // Must come first: a fade-in interrupted at 0.4 goes on from 0.4.
    from = Now();
    to = newTo;
    startTime = PlayerTime();
    duration = seconds;
}

float SoundFade::Now() const {
    // Also keeps a duration of 0 out of the division.
    if (IsOver()) return to;
    return from + (to - from) * float((PlayerTime() - startTime) / duration);
}

bool SoundFade::IsOver() const {
    return PlayerTime() - startTime >= duration - Time::tolerance;
}

// The curve is exponential: 0.5 gives about 0.056. Below 0.1 an extra factor falls from 1 to 0, so
// that the fade ends in silence.
float SoundFade::FadeVolume(float fade) {
    const float volume = std::min(1.0f, std::exp(5.757f * fade) * 0.0031623f);
    return fade < 0.1f ? volume * 10 * fade : volume;
}

}  // namespace quib
