#pragma once

#include <string>

#include "presentation/audio/SoundSourceBase.h"

namespace quib {

/// Plays one sound at a time, for hints or distant voices that would clash. A new sound replaces the current
/// one once that has played for its minimum time. Only the latest request waits:
///
///     SoundQueue::GlobalQueue("hints").QueueSound(this, *hintSound, 2);
class SoundQueue : public Component {
public:
    /// Returns the same queue for the same name. It exists for the whole game.
    static SoundQueue& GlobalQueue(const std::string& name);

    /// Plays on this component, or on the queue itself if null.
    void QueueSound(Component* target, SoundDef& sound, float minimumTime = 0);
    /// Stops the sound or removes it from the queue.
    void RetireSound(Component* target, const SoundDef& sound, float fadeOut = noFade);
    bool IsPlayingOrQueued(const Component* target, const SoundDef& sound) const;

protected:
    void OnFrame() override;

private:
    static constexpr float noFade = -1;  // uses the sound's own

    struct QueuedSound {
        bool Matches(const Component* otherTarget, const SoundDef* otherSound) const {
            return sound && sound == otherSound && target == otherTarget;
        }

        Ref<Component> target;
        Ref<SoundDef> sound;  // null: the entry is empty
        float minimumTime = 0;
        double startTime = 0;  // in unscaled time, like the next one
        double playUntil = 0;  // 0: until its end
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
    float fadeOutDuration = noFade;  // for a postponed stop

    BOOST_DESCRIBE_CLASS(SoundQueue, (Component), (), (), (queueName))
};

}  // namespace quib
