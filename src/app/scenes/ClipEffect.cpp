/*
 * Adds a fighter's clip to the events of an ordinary effect. CreateContext enters its delay and
 * length, and Perform plays it once AddEvent agrees. A target that isn't a Fighter gets the plain
 * effect.
 */
#include "app/scenes/ClipEffect.h"

#include "app/scenes/Fighter.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_VALUE(ClipEffect, Effect)

static Fighter* FighterAt(const EffectTarget& target) {
    return dynamic_cast<Fighter*>(target.component.Get());
}

EffectContext ClipEffect::CreateContext(const EffectTarget& target) {
    EffectContext context = Effect::CreateContext(target);
    if (const Fighter* fighter = FighterAt(target)) CreateEvent(clipDelay, fighter->LengthOf(clip), context);
    return context;
}

float ClipEffect::Perform(EffectContext& context) {
    float nextDelay = Effect::Perform(context);
    Fighter* fighter = FighterAt(context.target);
    if (fighter && AddEvent(clipDelay, nextDelay, context)) fighter->Play(clip);
    return nextDelay;
}

}  // namespace quib
