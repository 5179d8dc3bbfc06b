/*
 * Keeps one playing entry and at most one waiting entry per queue. A new request asks the current
 * sound to stop; before its minimum time, Stop only notes a deadline, and OnFrame repeats the stop
 * when that is reached. However a sound ends, FinishPlayback clears its entry and starts the
 * waiting one.
 */
#include "spare/sound/SoundQueue.h"

#include "core/objects/InstanceOf.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/scenes/Scenes.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_COMPONENT(SoundQueue)

static double Now() {
    return World::Current().time.Exact(Clock::Unscaled);
}

SoundQueue& SoundQueue::GlobalQueue(const std::string& name) {
    struct Container : WorldPart {
        Ref<Object> object;
    };
    Ref<Object>& container = World::Current().Part<Container>().object;
    if (!container) {
        Scenes& scenes = World::Current().scenes;
        container = &Object::Create("SoundQueues");
        scenes.Move(*container, *scenes.Loaded().front());
    }
    for (SoundQueue* queue : container->AllInChildren<SoundQueue>())
        if (queue->queueName == name) return *queue;
    return container->Add<SoundQueue>([&](SoundQueue& queue) { queue.queueName = name; });
}

void SoundQueue::QueueSound(Component* target, SoundDef& sound, float minimumTime) {
    if (!target) target = this;
    if (queued.Matches(target, &sound)) return;
    if (playing.Matches(target, &sound)) {
        // Asking again for the current sound cancels a postponed stop. Its minimum time stays as
        // it was.
        playing.playUntil = 0;
        return;
    }
    // Emptied before the stop, because Stop can go on to FinishPlayback, which would start the
    // older request.
    queued = {};
    Stop(noFade);
    QueuedSound entry;
    entry.target = target;
    entry.sound = &sound;
    entry.minimumTime = minimumTime;
    // Still set if the stop was postponed or a listener has started another sound meanwhile. Only
    // then does the new entry have to wait.
    if (playing.sound)
        queued = entry;
    else
        Play(entry);
}

void SoundQueue::RetireSound(Component* target, const SoundDef& sound, float fadeOut) {
    if (playing.Matches(TargetOr(target), &sound))
        Stop(fadeOut);
    else if (queued.Matches(TargetOr(target), &sound))
        queued = {};
}

bool SoundQueue::IsPlayingOrQueued(const Component* target, const SoundDef& sound) const {
    return playing.Matches(TargetOr(target), &sound) || queued.Matches(TargetOr(target), &sound);
}

void SoundQueue::Play(QueuedSound entry) {
    SoundSourceBase* source = entry.target ? Sound::Play(*entry.target, entry.sound.Get()) : nullptr;
    if (!source) return;
    source->isKeptAcrossSceneLoads = &entry.target->Owner() == &Owner();
    source->FinishedPlaying.Subscribe(this, &SoundQueue::SourceFinished);
    playing = entry;
    playing.startTime = Now();
    playing.source = source;
}

void SoundQueue::Stop(float fadeOut) {
    if (!playing.sound) return;
    const double earliest = playing.startTime + playing.minimumTime;
    if (Now() < earliest - Time::tolerance) {
        // A sound started at 10 with a minimum of 2 and stopped at 11 gets the deadline 12.
        // Further stops before that change only the fade.
        if (playing.playUntil == 0) playing.playUntil = earliest;
        fadeOutDuration = fadeOut;
        return;
    }
    const Ref<SoundSourceBase> source = playing.source;
    // Cleared before the source is stopped, so that SourceFinished no longer recognizes it and
    // playback isn't finished twice.
    playing = {};
    if (source && fadeOut > 0)
        source->FadeOut(fadeOut, true);
    else if (source)
        source->Stop();
    // The next sound starts while this one is still fading out, unless a listener has already chosen another.
    if (!playing.sound) FinishPlayback();
}

void SoundQueue::FinishPlayback() {
    playing = {};
    fadeOutDuration = noFade;
    // The entry leaves the queue before it plays. If Play gets no source, it is dropped and not
    // tried again.
    if (queued.sound) Play(std::exchange(queued, {}));
}

void SoundQueue::SourceFinished(SoundSourceBase* source, const FinishedPlayingArgs&) {
    if (playing.sound && playing.source == source) FinishPlayback();
}

void SoundQueue::OnFrame() {
    if (!playing.sound) return;
    // A source that was destroyed may never report its end, so its loss is noticed here.
    if (!playing.source)
        FinishPlayback();
    else if (playing.playUntil > 0 && Now() >= playing.playUntil - Time::tolerance)
        Stop(fadeOutDuration);
}

}  // namespace quib
