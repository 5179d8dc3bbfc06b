/*
 * Adds ShieldModifier to the shield of the attacker or, if he is a hero, of the main player, and
 * creates the buff if there is none. All of it happens at once, so DoEffect returns an empty
 * Routine.
 */
#include "battle/flow/effects/CE_shield.h"

#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CE_shield)

static constexpr Color shieldingMarkColor{0, 0.933f, 1, 0.5882353f};

void CE_shield::MarkEffect(Context& context) {
    if (ShieldModifier != 0) MarkSupported(context, shieldingMarkColor);
}

Routine CE_shield::DoEffect(std::shared_ptr<Context> context) {
    if (ShieldModifier == 0 || !context->element || !context->element->Hitpoints()) return {};
    // If there is no main player, an attacking hero gets the shield himself.
    const bool isHero = context->element->Is(ElementKind::Player) && Battle().MainPlayer();
    MovingElement& receiver = isHero ? *Battle().MainPlayer() : *context->element;
    if (auto* shield = receiver.GetBuff<ShieldBuff>()) {
        // Shields add up: 2 hitpoints left and a ShieldModifier of 3 make 5.
        shield->SetHitpoints(shield->Hitpoints() + ShieldModifier);
    } else {
        ShieldBuffConfig config;
        config.hitpoints = ShieldModifier;
        config.AddBuff(receiver);
    }
    ShowAtSupported(*context, ShieldModifierFX);
    return {};
}

}  // namespace quib
