#pragma once

#include "engine/routines/Routine.h"
#include "presentation/audio/SoundSourceBase.h"

namespace quib {

/// Plays sound effects. Delays run in game time, fades in real time.
class SoundSourceBasic : public SoundSourceBase {
public:
    const SoundItem* PlayingItem() const override { return IsPlaying() ? &item : nullptr; }

    /// Goes on to the next item at once. If the sound isn't continuous, repeats the current one. Returns
    /// false if no sound is playing.
    bool PlayNext();

protected:
    void OnCreated() override;
    void OnEnabled() override;

    bool CanPlay() const override;
    void StartPlaying(const SoundItem& first) override;
    void StopPlaying() override;
    void UpdateVolume() override;

private:
    Routine PlayItems();
    Routine PlayItem();
    Routine WaitForEnd(double seconds);
    bool IsHeard() const { return output && output->IsPlaying(); }

    bool playWhenEnabled = false;
    SoundItem item;  // the current item, or the one for `playWhenEnabled`

    Ref<AudioOutput> output;
    RoutineHandle playing;
    float itemVolume = 1;
    SoundFade itemFade;

    BOOST_DESCRIBE_CLASS(SoundSourceBasic, (SoundSourceBase), (), (), (playWhenEnabled, item))
};

}  // namespace quib
