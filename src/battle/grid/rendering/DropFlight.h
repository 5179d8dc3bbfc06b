#pragma once

#include <glm/vec2.hpp>

#include "battle/grid/Phase.h"
#include "core/math/Range.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/routines/Routine.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// A small thing that flies to its target, for example from a dead monster to a counter, and disappears there
/// with its sparks and its trail. If the level ends first, it disappears at once, without OnComplete.
class DropFlight : public Component {
public:
    /// The flight is over. The object still exists until the end of the frame.
    Multicast<DropFlight&> OnComplete;
    bool IsAborted() const { return isAborted; }

    Ref<ParticleSystem> particles;
    Ref<TrailRenderer> trail;
    bool waitForParticleEnd = true;
    bool waitForTrailEnd = true;
    Range delay;  // in seconds, like all times here
    float duration = 0.5f;
    glm::vec2 targetScatter{0};  // the random offset of the target, to both sides
    Effect startEffect;
    Effect endEffect;

protected:
    /// `extraDelay` is added to `delay`.
    RoutineHandle Begin(float extraDelay);

    /// The flight starts. Only now is its starting point certain.
    virtual void TakeOff() = 0;
    /// `share` goes from 0 at the start to 1 at the end.
    virtual void MoveTo(float share) = 0;
    virtual void Arrive() {}

private:
    void PhaseChanged(Phase from, Phase to);
    void Abort();
    Routine Fly(float extraDelay);

    bool isAborted = false;
    RoutineHandle flight;

    BOOST_DESCRIBE_CLASS(DropFlight, (Component),
                         (particles, trail, waitForParticleEnd, waitForTrailEnd, delay, duration,
                          targetScatter, startEffect, endEffect),
                         (), ())
};

}  // namespace quib
