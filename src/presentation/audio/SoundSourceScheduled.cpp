#include "presentation/audio/SoundSourceScheduled.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/sound/Mixer.h"

namespace quib {

REGISTER_COMPONENT(SoundSourceScheduled)

constexpr double timeToLoad = 1;

static double Now() {
    return World::Current().Part<Mixer>().Now();
}

void SoundSourceScheduled::OnCreated() {
    // The object was copied while music was playing. The copy stays silent.
    if (Get<AudioOutput>()) return Owner().Destroy();
    for (Schedule& schedule : schedules)
        schedule.output = &Owner().Add<AudioOutput>();
}

bool SoundSourceScheduled::CanPlay() const {
    return SoundSourceBase::CanPlay() && std::ranges::all_of(schedules, [](const Schedule& schedule) {
               return schedule.output && schedule.output->IsEnabled();
           });
}

bool SoundSourceScheduled::IsPlaying(const SoundDef& checkSound) const {
    return SoundSourceBase::IsPlaying(checkSound) && !IsStopping();
}

bool SoundSourceScheduled::IsPlaying(const SoundItem& checkItem) const {
    return SoundSourceBase::IsPlaying(checkItem) && !IsStopping();
}

void SoundSourceScheduled::StartPlaying(const SoundItem& first) {
    Put(schedules[current], first, EarliestStart());
    ScheduleNext();
}

double SoundSourceScheduled::EarliestStart() const {
    const double start = Now() + timeToLoad;
    const double interval = PlayingSound() ? PlayingSound()->syncInterval : 0;
    return interval > 0 ? start + interval - std::fmod(start, interval) : start;
}

void SoundSourceScheduled::Put(Schedule& schedule, const SoundItem& item, double time) {
    const float pitch = ItemPitch(item);
    const double speed = SpeedAt(pitch);
    AudioOutput& output = *schedule.output;
    output.Stop();
    Prepare(output, item, pitch);
    output.SetSeconds(item.startTrim);
    const double length = item.clip ? item.clip->Length() - output.Seconds() - item.endTrim : 0;

    schedule.item = item;
    schedule.volume = ItemVolume(item);
    schedule.speed = speed;
    schedule.startTime = time + item.startDelay / speed;
    schedule.endTime = schedule.startTime + std::max(length, 0.0) / speed;
    schedule.nextTime = schedule.endTime + item.endDelay / speed;
    UpdateVolume(schedule);
    if (length <= 0) return;
    output.PlayAt(schedule.startTime);
    if (item.endTrim > 0) output.StopAt(schedule.endTime);
}

void SoundSourceScheduled::ScheduleNext() {
    // During a fade-out, another play may already use the same playlist.
    const SoundItem* item = IsStopping() ? nullptr : NextItem();
    hasNext = item;
    if (item) Put(Next(), *item, Current().nextTime);
}

void SoundSourceScheduled::Reschedule() {
    if (!IsPlaying()) return;
    Next().output->Stop();
    ScheduleNext();
}

void SoundSourceScheduled::OnFrame() {
    SoundSourceBase::OnFrame();
    if (!IsPlaying() || Current().output->IsPlaying()) return;
    if (hasNext) {
        current = 1 - current;
        ScheduleNext();
    } else {
        Finish({});
    }
}

void SoundSourceScheduled::StopPlaying() {
    hasNext = false;
    for (Schedule& schedule : schedules)
        if (schedule.output) schedule.output->Stop();
}

void SoundSourceScheduled::UpdateVolume() {
    for (const Schedule& schedule : schedules)
        UpdateVolume(schedule);
}

void SoundSourceScheduled::UpdateVolume(const Schedule& schedule) const {
    const auto shareOf = [&](double seconds, float fade) {
        return fade > 0 ? float(std::clamp(seconds * schedule.speed / fade, 0.0, 1.0)) : 1;
    };
    const float itemFade = std::min(shareOf(Now() - schedule.startTime, schedule.item.fadeIn),
                                    shareOf(schedule.endTime - Now(), schedule.item.fadeOut));
    schedule.output->SetVolume(SoundFade::FadeVolume(Fade() * itemFade) * schedule.volume);
}

}  // namespace quib
