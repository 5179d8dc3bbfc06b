/*
 * Plays an effect in the cell unless something blocks it at the moment when the attack is carried
 * out.
 */
#include "battle/flow/effects/CE_fx.h"

#include "battle/flow/patterns/CellEffectContext.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(CE_fx)

Routine CE_fx::DoEffect(std::shared_ptr<Context> context) {
    // There is no damage here whose type could count, so the check always uses Regular.
    if (!IsEffectBlocked(context->CheckBlocked(blockedBy, DamageType::Regular)))
        Dovarozuv::Perform(effect,
                           EffectTarget::From(*context->element, context->coords, context->direction));
    // Nothing to await: the attack goes on while the effect plays.
    return {};
}

}  // namespace quib
