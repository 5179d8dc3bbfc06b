/*
 * Answers a push with a copy of it that differs only in its distance, after starting the bounce
 * effect and, given an animation module, the hit animation.
 */
#include "app/arena/ArenaSpring.h"

#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(ArenaSpring)

PushConfig ArenaSpring::ReflectPush(MovingElement&, CellElement&, const PushConfig& push) {
    Dovarozuv::Perform(bounce, *this);
    if (Animation()) Animation()->PlayAnimation(AnimationType::Hit);
    PushConfig reflection = push;
    reflection.distance = distance;
    return reflection;
}

}  // namespace quib
