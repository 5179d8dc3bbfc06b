#pragma once

#include <memory>

#include "engine/animation/FieldCurve.h"
#include "engine/animation/Timeline.h"
#include "engine/references/Ref.h"

namespace engine {

class AnimatedField;
class Animator;
class AudioOutput;
class Object;
class SpriteClip;

/// The object is active from the track's start to its end, and not before.
class ActiveTrack : public TimelineTrack {
public:
    Ref<Object> object;

protected:
    void Prepare(Timeline& timeline) override;
    void Start(Timeline& timeline) override;
    void Stop() override;

    BOOST_DESCRIBE_CLASS(ActiveTrack, (TimelineTrack), (object), (), ())
};

/// Plays a clip by the timeline's clock. A looping clip ends with the track.
class ClipTrack : public TimelineTrack {
public:
    double LastTime() const override;

    Ref<Animator> animator;
    Ref<SpriteClip> clip;

protected:
    void Start(Timeline& timeline) override;
    void Stop() override;

    BOOST_DESCRIBE_CLASS(ClipTrack, (TimelineTrack), (animator, clip), (), ())
};

/// Plays the sound of an output. The track's end cuts it short.
class SoundTrack : public TimelineTrack {
public:
    double LastTime() const override;

    Ref<AudioOutput> output;

protected:
    void Start(Timeline& timeline) override;
    void Stop() override;

    BOOST_DESCRIBE_CLASS(SoundTrack, (TimelineTrack), (output), (), ())
};

/// Spreads the values of a curve from the track's start to its end. The field is looked up below the
/// timeline's object.
class CurveTrack : public TimelineTrack {
public:
    FieldCurve curve;

protected:
    void Start(Timeline& timeline) override;
    void Show(double seconds) override;

private:
    std::shared_ptr<AnimatedField> field;

    BOOST_DESCRIBE_CLASS(CurveTrack, (TimelineTrack), (curve), (), ())
};

}  // namespace engine
