/*
 * Hides the attacking hero and the other one together by giving each an invisibility buff.
 * MarkEffect shows this in advance on the sprites, while DoEffect passes each hero to Hide, which
 * either extends a running buff or builds a new one from the fields. Nothing has to be waited for,
 * so DoEffect returns an empty Routine.
 */
#include "battle/flow/effects/CE_invisibility.h"

#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_ASSET(CE_invisibility)

/// The player can see in advance that both heroes will vanish.
void CE_invisibility::MarkEffect(Context& context) {
    if (!Check(context.element->Is(ElementKind::Player), "CE_invisibility can only be used with players."))
        return;
    for (MovingElement* hero : {context.element.Get(), Battle().OtherPlayer(context.element.Get())}) {
        if (!hero || !hero->GhostOrOwnCell()) continue;
        context.AddAssistMark(hero->GhostOrOwnCell()->coords, DamageType::Regular);
        // Once struck is set, the marks are still added but the sprites are left as they are.
        if (!context.struck) hero->GhostOrSelf().SetIsVisible(false);
    }
}

Routine CE_invisibility::DoEffect(std::shared_ptr<Context> context) {
    if (!context->element || !context->element->Is(ElementKind::Player)) return {};
    for (MovingElement* hero : {context->element.Get(), Battle().OtherPlayer(context->element.Get())})
        if (hero && hero->MainCell()) Hide(*hero);
    return {};
}

void CE_invisibility::Hide(MovingElement& hero) const {
    if (auto* buff = hero.GetBuff<InvisibilityBuff>()) {
        // Extend gets no arguments, so the turns, disabled attacks and sprite effect set here
        // matter only when a new buff is made.
        buff->Extend();
    } else {
        InvisibilityBuffConfig config;
        config.turns = invisibilityTurns;
        config.disableAttacks = disableAttacks;
        config.spriteEffect = spriteEffect;
        config.AddBuff(hero);
    }
    if (InvisibilityModifierFX)
        hero.CurrentGrid()->InstantiateInCell(*InvisibilityModifierFX, hero.GhostOrOwnCell()->coords);
}

}  // namespace quib
