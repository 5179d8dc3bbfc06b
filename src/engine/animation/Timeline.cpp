/*
 * Runs a timeline's tracks by the scaled or unscaled clock. Play prepares them, and each frame
 * advances them until the length is reached. A track goes from waiting to playing to over, and
 * Stop cuts short those still playing.
 */
#include "engine/animation/Timeline.h"

#include <algorithm>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"

namespace engine {

REGISTER_COMPONENT(Timeline)

double Timeline::Now() const {
    return World::Current().time.AtFrameStart(ignoresTimeScale ? Clock::Unscaled : Clock::Scaled);
}

double Timeline::Length() const {
    if (seconds > 0) return seconds;
    double end = 0;
    for (const Owned<TimelineTrack>& track : tracks)
        if (track) end = std::max(end, track->LastTime());
    return end;
}

void Timeline::OnEnabled() {
    if (playsWhenEnabled) Play();
}

void Timeline::Play() {
    if (isPlaying || !IsActiveAndEnabled()) return;
    isPlaying = true;
    startedAt = Now();
    // All tracks are prepared before the first one shows anything.
    for (Owned<TimelineTrack>& track : tracks) {
        if (!track) continue;
        track->phase = TimelineTrack::Phase::Waiting;
        track->Prepare(*this);
    }
    ShowTracks();
}

void Timeline::Stop() {
    if (!isPlaying) return;
    StopTracks();
    OnStopped();
}

void Timeline::OnFrame() {
    if (!isPlaying) return;
    ShowTracks();
    // If a track has already stopped the timeline, this Stop returns at once.
    if (Time() >= Length() - engine::Time::tolerance) Stop();
}

/// A track can switch objects on and off, including the timeline's own.
void Timeline::ShowTracks() {
    double time = Time();
    // Checks `isPlaying` before each track, as the one before may have stopped the timeline. A
    // track that throws doesn't keep the others from advancing.
    for (size_t i = 0; i < tracks.size() && isPlaying; ++i) {
        try {
            if (tracks[i]) tracks[i]->Advance(*this, time);
        } catch (...) {
            LogCurrentException(this, "track " + std::to_string(i + 1));
        }
    }
}

void Timeline::StopTracks() {
    // Cleared first, so a call of Stop from within a track returns at once.
    isPlaying = false;
    for (Owned<TimelineTrack>& track : tracks)
        if (track && track->phase == TimelineTrack::Phase::Playing && track->HasEnd()) track->Stop();
}

// A long frame can skip a whole track: from 1 to 2 seconds, at time 5, it starts, shows its end at
// 1 and stops, all in this call.
void TimelineTrack::Advance(Timeline& timeline, double time) {
    if (phase == Phase::Waiting && time >= from - Time::tolerance) {
        phase = Phase::Playing;
        Start(timeline);
    }
    if (phase != Phase::Playing) return;
    bool ends = HasEnd() && time >= to - Time::tolerance;
    Show(ends ? to - from : time - from);
    if (!ends) return;
    // Set before Stop, so that StopTracks wouldn't stop this track a second time if it ran
    // meanwhile.
    phase = Phase::Over;
    Stop();
}

}  // namespace engine
