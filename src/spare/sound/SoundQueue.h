#pragma once

#include <string>

#include "presentation/audio/SoundSourceBase.h"

namespace quib {

/// Plays one sound at a time, for what would be noise together: hints, voices from afar. A new sound takes
/// the place of the one that plays as soon as that has been heard for its least time. Only one waits, the
/// latest:
///
///     SoundQueue::GlobalQueue("hints").QueueSound(this, *hintSound, 2);
class SoundQueue : public Component {
public:
    /// The same one for each call. It stays for the whole game.
    static SoundQueue& GlobalQueue(const std::string& name);

    /// On this component; none: on the queue's own object.
    void QueueSound(Component* target, SoundDef& sound, float minimumTime = 0);
    /// It isn't wanted any more.
    void RetireSound(Component* target, const SoundDef& sound, float fadeOut = noFade);
    bool IsPlayingOrQueued(const Component* target, const SoundDef& sound) const;

protected:
    void OnFrame() override;

private:
    static constexpr float noFade = -1;  // its own

    struct QueuedSound {
        bool Matches(const Component* otherTarget, const SoundDef* otherSound) const {
            return sound && sound == otherSound && target == otherTarget;
        }

        Ref<Component> target;
        Ref<SoundDef> sound;  // none: there is no such entry
        float minimumTime = 0;
        double startTime = 0;  // unscaled, like the next one
        double playUntil = 0;  // 0 if it isn't to end
        Ref<SoundSourceBase> source;
    };

    const Component* TargetOr(const Component* target) const { return target ? target : this; }
    void Play(QueuedSound entry);
    void Stop(float fadeOut);
    void FinishPlayback();
    void SourceFinished(SoundSourceBase* source, const FinishedPlayingArgs& how);

    std::string queueName;
    QueuedSound playing;
    QueuedSound queued;
    float fadeOutDuration = noFade;  // for the end that has to wait

    BOOST_DESCRIBE_CLASS(SoundQueue, (Component), (), (), (queueName))
};

}  // namespace quib
