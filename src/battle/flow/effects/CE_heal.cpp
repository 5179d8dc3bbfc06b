/*
 * Marks a planned healing in its own color, and when it is carried out heals the context's element
 * and shows HPModifierFX. An HPModifier of 0 turns off both the mark and the healing.
 */
#include "battle/flow/effects/CE_heal.h"

#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CE_heal)

static constexpr Color healingMarkColor{0.647f, 1, 0, 0.5882353f};

void CE_heal::MarkEffect(Context& context) {
    if (HPModifier != 0) MarkSupported(context, healingMarkColor);
}

Routine CE_heal::DoEffect(std::shared_ptr<Context> context) {
    // Elements without hitpoints are passed over, and then no effect is shown either.
    HitpointsModule* hitpoints = context->element ? context->element->Hitpoints() : nullptr;
    if (HPModifier == 0 || !hitpoints) return {};
    hitpoints->Heal(HPModifier);
    // Shown whether or not Heal had anything to restore, since its outcome isn't asked for.
    ShowAtSupported(*context, HPModifierFX);
    return {};
}

}  // namespace quib
