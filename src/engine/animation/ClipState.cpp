/*
 * Keeps the clock of one clip: time follows the animator's clock, while positions and eventsUpTo
 * are time multiplied by speed. Advance() moves the time. Position() and Frame() derive from it,
 * and TakeEvents() collects what was passed since its last call.
 */
#include "engine/animation/ClipState.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/basics/Time.h"

namespace engine {

void ClipState::Play(bool loops, float newSpeed, double from) {
    weight = 1;
    speed = std::min(newSpeed, 1000.0f);  // a broken file may say anything
    time = from;
    // Without looping it ends as the last frame begins: a length of 1 s at 10 frames per second
    // gives 0.9 s, or 0.45 s at speed 2.
    duration = loops ? endless : (clip->Length() - 1 / double(clip->FrameRate())) / speed;
    lastNow = animator.Now();
    eventsUpTo = time * speed;
}

bool ClipState::IsOver() const {
    return !(time < duration - Time::tolerance);  // also if the duration is NaN
}

void ClipState::EndWithPass() {
    if (duration != endless || !(speed > 0)) return;
    // At speed 1 and length 2, time 5 holds 2 whole passes, so time becomes 1 and the clip ends at
    // 2.
    double passes = std::floor(WholePosition() / clip->Length());
    time -= passes * clip->Length() / speed;
    eventsUpTo -= passes * clip->Length();
    duration = clip->Length() / speed;
}

bool ClipState::Advance(double now) {
    // Updated even when not playing, so that a pause isn't added later. Only the call that reaches
    // the end returns true.
    double passed = now - std::exchange(lastNow, now);
    if (!IsPlaying() || IsOver()) return false;
    time += passed;
    return IsOver();
}

double ClipState::WholePosition() const {
    return std::max(0.0, std::min(time, duration) * speed);
}

double ClipState::Position() const {
    double position = WholePosition();
    return duration == endless ? std::fmod(position, clip->Length()) : std::min(position, clip->Length());
}

int ClipState::Frame() const {
    return std::min(int((Position() + Time::tolerance) / clip->FrameLength()), clip->Frames() - 1);
}

void ClipState::TakeEvents(std::vector<const ClipEvent*>& passed) {
    const std::vector<ClipEvent>& events = clip->Events();
    double length = clip->Length();
    double from = eventsUpTo;
    double to = eventsUpTo = WholePosition() + Time::tolerance;
    if (events.empty()) return;
    static constexpr double mostPasses = 100;  // for very short clips at such a speed
    double lastPass = duration == endless ? std::floor(to / length) : 0;
    // Spans are half open, so an event on the border is left to the next call and taken once. At
    // most 101 passes are searched.
    for (double pass = std::max(std::floor(from / length), lastPass - mostPasses); pass <= lastPass; ++pass) {
        for (const ClipEvent& event : events) {
            double place = pass * length + event.frame * clip->FrameLength();
            if (place >= from && place < to) passed.push_back(&event);
        }
    }
}

}  // namespace engine
