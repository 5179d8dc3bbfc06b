/*
 * Runs the flight as one routine: delay, TakeOff, start effect, MoveTo in each frame, Arrive, the
 * wait for sparks and trail, OnComplete and the end effect. Derived classes supply the movement.
 * Abort cuts this short when the level ends.
 */
#include "battle/grid/rendering/DropFlight.h"

#include "battle/grid/field/GridBattle.h"
#include "core/events/Invoke.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/basics/Time.h"
#include "engine/frame/World.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

RoutineHandle DropFlight::Begin(float extraDelay) {
    GridBattle* battle = GridBattle::Main();
    if (!battle || battle->CurrentPhase() == Phase::LevelEnd) {
        Abort();
        return {};
    }
    WhileEnabled(battle->OnPhaseChanged, &DropFlight::PhaseChanged);
    return Start(Fly(extraDelay), flight);
}

void DropFlight::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelEnd) Abort();
}

void DropFlight::Abort() {
    isAborted = true;
    flight.Stop();
    DestroyWithWarning(Owner());
}

Routine DropFlight::Fly(float extraDelay) {
    co_await Wait::ForSeconds(extraDelay + delay.Random());
    TakeOff();
    co_await UntilImpact(Dovarozuv::Perform(startEffect, *this));

    const Time& time = World::Current().time;
    // Read after the start effect, so that waiting for it doesn't count as flight time.
    const double start = time.Exact(Clock::Scaled);
    // With a duration of 0 the loop is skipped and nothing is divided by 0; MoveTo(1) still brings
    // the object to its end.
    for (double passed = 0; passed + Time::tolerance < duration; passed = time.Exact(Clock::Scaled) - start) {
        MoveTo(float(passed / duration));
        co_await NextFrame();
    }
    MoveTo(1);
    Arrive();

    // A system that kept looping would never be over, and the wait below wouldn't end.
    if (particles) particles->isEmitting = particles->isLooping = false;
    if (waitForParticleEnd) co_await While([this] { return particles && !particles->IsOver(); });
    if (waitForTrailEnd) co_await While([this] { return trail && trail->Count() > 0; });
    InvokeWithCatch(OnComplete, *this);
    Dovarozuv::Perform(endEffect, *this);
    DestroyWithWarning(Owner());
}

}  // namespace quib
