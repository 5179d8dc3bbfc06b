/*
 * Carries out what the tracks do to the scene. Prepare hides objects before the timeline starts,
 * Start and Stop begin and end an effect, and Show moves a field along its curve. The references
 * are checked before use, so a track with an empty one does nothing.
 */
#include "engine/animation/TimelineTracks.h"

#include "engine/animation/AnimatedField.h"
#include "engine/animation/Animator.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/sound/AudioOutput.h"

namespace engine {

REGISTER_VALUE(ActiveTrack, TimelineTrack)
REGISTER_VALUE(ClipTrack, TimelineTrack)
REGISTER_VALUE(SoundTrack, TimelineTrack)
REGISTER_VALUE(CurveTrack, TimelineTrack)

void ActiveTrack::Prepare(Timeline&) {
    if (object) object->SetActive(false);
}

void ActiveTrack::Start(Timeline&) {
    if (object) object->SetActive(true);
}

void ActiveTrack::Stop() {
    if (object) object->SetActive(false);
}

double ClipTrack::LastTime() const {
    // A looping clip without an end counts as over at its start, as it would never finish.
    // Otherwise a clip of 2 seconds from 1 lasts until 3.
    if (HasEnd() || !clip || clip->Loops()) return TimelineTrack::LastTime();
    return from + clip->Length();
}

void ClipTrack::Start(Timeline& timeline) {
    if (!animator || !clip) return;
    animator->SetIgnoresTimeScale(timeline.ignoresTimeScale);
    animator->Play(*clip, clip->Loops());
}

void ClipTrack::Stop() {
    if (animator && clip) animator->StateOf(*clip).Stop();
}

double SoundTrack::LastTime() const {
    if (HasEnd() || !output || !output->Clip() || output->Loops()) return TimelineTrack::LastTime();
    return from + output->Clip()->Length();
}

void SoundTrack::Start(Timeline&) {
    if (output) output->Play();
}

void SoundTrack::Stop() {
    if (output) output->Stop();
}

void CurveTrack::Start(Timeline& timeline) {
    field = AnimatedField::Find(timeline.Owner(), curve, "Timeline");
}

// From 1 to 3, half a second gives the fraction 0.25. Without an end it is 1, so the field is at
// the end of the curve at once.
void CurveTrack::Show(double seconds) {
    if (!field) return;
    float value[4];
    // Treats the track as a clip of one frame, of which this fraction is over.
    curve.At(HasEnd() ? seconds / (to - from) : 1, 1, false, value);
    field->Set(value);
    if (AnimatedComponent* listener = field->Listener()) listener->OnAnimated();
}

}  // namespace engine
