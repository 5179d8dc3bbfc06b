/*
 * Starts the routine that an effect returns; an effect that returns an empty one needs nothing
 * more.
 */
#include "presentation/effects/SpecialEffect.h"

#include "presentation/effects/Dovarozuv.h"

namespace quib {

void SpecialEffect::Trigger(const EffectTarget& target) {
    if (Routine routine = Perform(target)) Dovarozuv::Instance()->Start(std::move(routine));
}

}  // namespace quib
