/*
 * Sets a flag on the neighbouring animator once, at creation; without an animator, nothing
 * happens.
 */
#include "spare/effects/AnimatorKeepState.h"

#include "engine/animation/Animator.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(AnimatorKeepState)

void AnimatorKeepState::OnCreated() {
    if (auto* animator = Get<Animator>()) animator->keepsState = true;
}

}  // namespace quib
