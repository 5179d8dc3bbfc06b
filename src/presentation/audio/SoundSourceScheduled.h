#pragma once

#include "presentation/audio/SoundSourceBase.h"

namespace quib {

/// Plays music. Each item starts at the very sample at which the one before ends: while one output plays, the
/// next item already waits on the other. All times are those of the audio clock.
class SoundSourceScheduled : public SoundSourceBase {
public:
    const SoundItem* PlayingItem() const override { return IsPlaying() ? &Current().item : nullptr; }
    using SoundSourceBase::IsPlaying;
    /// Not any more once it was told to stop: another play of the same sound may begin.
    bool IsPlaying(const SoundDef& checkSound) const override;

    /// Asks the playlist again what comes after the present item, for music that has to change. With bars, of
    /// so many seconds, that comes when one of them ends.
    void Reschedule(double bar = 0);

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
        double nextTime = 0;  // for whatever follows
        double fullTime = 0;  // the end if nobody asks for other music
        float fadeOut = 0;
    };

    const Schedule& Current() const { return schedules[current]; }
    Schedule& Next() { return schedules[1 - current]; }

    double EarliestStart() const;
    void Put(Schedule& schedule, const SoundItem& item, double time);
    void ScheduleNext(double bar = 0);
    void LeaveFor(const SoundItem* next, double bar);
    void UpdateVolume(const Schedule& schedule) const;

    Schedule schedules[2];
    int current = 0;
    bool hasNext = false;

    BOOST_DESCRIBE_CLASS(SoundSourceScheduled, (SoundSourceBase), (), (), ())
};

}  // namespace quib
