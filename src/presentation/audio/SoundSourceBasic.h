#pragma once

#include "engine/routines/Routine.h"
#include "presentation/audio/SoundSourceBase.h"

namespace quib {

/// Plays the sounds of what happens in the game. Its delays pass by the game's time, its fades by the
/// player's.
class SoundSourceBasic : public SoundSourceBase {
public:
    const SoundItem* PlayingItem() const override { return IsPlaying() ? &item : nullptr; }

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
    SoundItem item;  // what plays, or what plays when it is enabled

    Ref<AudioOutput> output;
    RoutineHandle playing;
    float itemVolume = 1;
    SoundFade itemFade;

    BOOST_DESCRIBE_CLASS(SoundSourceBasic, (SoundSourceBase), (), (), (playWhenEnabled, item))
};

}  // namespace quib
