/*
 * Adds up the time in which the animation idles during planning and plays a clip when `every` is
 * reached; any interruption starts the count again.
 */
#include "battle/flow/heroes/Fidget.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(Fidget)

void Fidget::OnFrame() {
    auto* animation = Get<AnimationModule>();
    const bool isBored =
        animation && animation->IsIdle() && Battle().CurrentPhase() == Phase::PlayerPlanification;
    // Without an animation module this stays 0, so a positive `every` ends the method before the
    // pointer is used.
    secondsIdle = isBored ? secondsIdle + World::Current().time.Delta(Clock::Scaled) : 0;
    if (secondsIdle < every) return;
    secondsIdle = 0;
    animation->PlayAnimation(clips);
}

}  // namespace quib
