#include "presentation/audio/SoundSourceBasic.h"

#include <limits>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(SoundSourceBasic)

void SoundSourceBasic::OnCreated() {
    AudioOutput* present = Get<AudioOutput>();
    // The object was copied while a sound was playing. The copy stays silent.
    if (present && present->Clip()) return Owner().Destroy();
    output = present ? present : &Owner().Add<AudioOutput>();
}

void SoundSourceBasic::OnEnabled() {
    SoundSourceBase::OnEnabled();
    if (playWhenEnabled) Play(SoundItem(item), mixerGroup);
}

bool SoundSourceBasic::CanPlay() const {
    return SoundSourceBase::CanPlay() && output && output->IsEnabled();
}

void SoundSourceBasic::StartPlaying(const SoundItem& first) {
    item = first;
    Start(PlayItems(), playing);
}

bool SoundSourceBasic::PlayNext() {
    if (!PlayingSound() || !CanPlay()) return false;
    const SoundItem* next = NextItem();
    output->Stop();
    StartPlaying(next ? *next : item);
    return true;
}

void SoundSourceBasic::StopPlaying() {
    playing.Stop();
    if (output) output->DieAway();
}

void SoundSourceBasic::UpdateVolume() {
    if (output) output->SetVolume(SoundFade::FadeVolume(Fade() * itemFade.Now()) * itemVolume);
}

Routine SoundSourceBasic::PlayItems() {
    while (co_await PlayItem()) {
        const SoundItem* next = NextItem();
        if (!next) break;
        item = *next;
    }
    Finish({});
}

Routine SoundSourceBasic::PlayItem() {
    NotifyStart(item);
    if (!IsPlaying()) co_return;  // a listener has stopped it
    const double speed = SpeedAt(item.pitch);
    const SoundDef* sound = PlayingSound();
    Prepare(*output, item, ItemPitch(item, sound ? sound->RandomPitchSample() : 0));
    output->SetLoop(sound && sound->SingleItemLoop());
    itemVolume = ItemVolume(item, sound ? sound->RandomVolumeSample() : 0);
    if (item.startDelay > 0) co_await Wait::ForSeconds(item.startDelay / speed);

    const double length = item.clip ? item.clip->Length() - item.startTrim - item.endTrim : 0;
    itemFade = SoundFade::In(item.fadeIn / speed);
    UpdateVolume();
    if (length > 0) {
        output->SetSeconds(item.startTrim);
        output->Play();
    }
    if (!IsHeard()) co_await NextFrame();  // lets the caller subscribe to FinishedPlaying

    if (item.endTrim > 0 || item.fadeOut > 0) {
        co_await WaitForEnd((length - item.fadeOut) / speed);
        itemFade.Start(0, item.fadeOut / speed);
        co_await WaitForEnd(item.fadeOut / speed);
        output->Stop();
    }
    co_await WaitForEnd(std::numeric_limits<double>::infinity());
    if (item.endDelay > 0) co_await Wait::ForSeconds(item.endDelay);
}

/// Waits until the clip ends, but no longer than `seconds`.
Routine SoundSourceBasic::WaitForEnd(double seconds) {
    const Time& time = World::Current().time;
    const double end = time.Exact(Clock::Scaled) + seconds;
    co_await Until([&] { return !IsHeard() || time.Exact(Clock::Scaled) > end - Time::tolerance; });
}

}  // namespace quib
