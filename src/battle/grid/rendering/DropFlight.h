#pragma once

#include <glm/vec2.hpp>

#include "battle/grid/Phase.h"
#include "core/math/Range.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/routines/Routine.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// Something small that flies from where somebody has died or something lies to where it belongs, and is gone
/// when its sparks and its trail are. If the level ends before, it is gone at once and completes nothing.
class DropFlight : public Component {
public:
    /// It has come to its end. Its object is there until the end of the frame.
    Multicast<DropFlight&> OnComplete;
    bool IsAborted() const { return isAborted; }

    Ref<ParticleSystem> particles;
    Ref<TrailRenderer> trail;
    bool waitForParticleEnd = true;
    bool waitForTrailEnd = true;
    Range delay;  // in seconds, as all times
    float duration = 0.5f;
    glm::vec2 targetScatter{0};  // by chance, to both sides
    Effect startEffect;
    Effect endEffect;

protected:
    /// `extraDelay` comes on top of its own.
    RoutineHandle Begin(float extraDelay);

    /// The flight begins: only now it is sure where from.
    virtual void TakeOff() = 0;
    /// 0 is the start, 1 the end.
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
