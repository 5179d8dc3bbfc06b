#pragma once

#include "presentation/audio/SoundSourceBase.h"

namespace quib {

/// Plays music without gaps: while one output plays, the next item is already scheduled on the other, to
/// start at the exact sample at which the first ends. All times are on the audio clock.
class SoundSourceScheduled : public SoundSourceBase {
public:
    const SoundItem* PlayingItem() const override { return IsPlaying() ? &Current().item : nullptr; }
    using SoundSourceBase::IsPlaying;
    /// False once it has been told to stop, so that the same sound can be played again.
    bool IsPlaying(const SoundDef& checkSound) const override;
    bool IsPlaying(const SoundItem& checkItem) const override;

    /// Asks the playlist again for the next item, after the music was changed. The current item still plays
    /// to its end.
    void Reschedule();

protected:
    void OnCreated() override;
    void OnFrame() override;

    bool CanPlay() const override;
    void StartPlaying(const SoundItem& first) override;
    void StopPlaying() override;
    void UpdateVolume() override;

private:
    struct Schedule {
        Ref<AudioOutput> output;
        SoundItem item;
        float volume = 1;
        double speed = 1;
        double startTime = 0;
        double endTime = 0;
        double nextTime = 0;  // start of the next item
    };

    const Schedule& Current() const { return schedules[current]; }
    Schedule& Next() { return schedules[1 - current]; }

    double EarliestStart() const;
    void Put(Schedule& schedule, const SoundItem& item, double time);
    void ScheduleNext();
    void UpdateVolume(const Schedule& schedule) const;

    Schedule schedules[2];
    int current = 0;
    bool hasNext = false;

    BOOST_DESCRIBE_CLASS(SoundSourceScheduled, (SoundSourceBase), (), (), ())
};

}  // namespace quib
