/*
 * Provides the steps of an attack that pushes along a line. Aim measures how far the line reaches,
 * HurtOrCollectPushes handles the elements of one cell, and PushAll runs the collected routines
 * together. The same Pushes must be passed for all cells of an attack, since it remembers who is
 * already being pushed.
 */
#include "battle/flow/patterns/AbstractPushEffect.h"

#include <algorithm>

#include "battle/flow/patterns/LineWalk.h"
#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/field/Grid.h"
#include "core/routines/Waiter.h"

namespace quib {

BlockResult AbstractPushEffect::Aim(DistanceContext& context) const {
    LineWalk line(context, blockedBy, TypeOfDamage());
    // Next() does the walking, and only the final index and the combined result are needed.
    while (line.Next()) {
    }
    context.distance = line.Index();
    return line.AllFound();
}

void AbstractPushEffect::HurtOrCollectPushes(const DistanceContext& context, const Cell& cell,
                                             Pushes& pushes) const {
    const bool isFromHero = context.element && context.element->Is(ElementKind::Player);
    for (const Ref<CellElement>& element : EnumeratePooledCopy(cell.Elements())) {
        if (!element) continue;
        const bool isHero = element->Is(ElementKind::Player | ElementKind::PlayerGhost);
        // Without PushesHeroes, heroes go on to the damage below instead.
        if (isFromHero && isHero && PushesHeroes()) continue;
        auto* moving = dynamic_cast<MovingElement*>(element.Get());
        if (moving && (!isHero || PushesHeroes())) {
            if (moving->IsBeingPushed() || std::ranges::find(pushes.pushed, element) != pushes.pushed.end())
                continue;
            // Without an entry for this weight the element isn't pushed and falls through to the
            // damage.
            if (const PushConfig* config = ElementPushing::FindPushConfig(push, moving->weight)) {
                pushes.pushed.push_back(element);
                pushes.routines.push_back(
                    ElementPushing::Push(moving, context.element, *config, context.direction));
                moving->TakeBuffs({.buffs = &context.pattern->buffs});
                continue;
            }
        }
        if (unpushableDamage <= 0) continue;
        if (Routine reaction = context.DamageTarget(*element, unpushableDamage, TypeOfDamage()))
            pushes.routines.push_back(std::move(reaction));
    }
}

Routine AbstractPushEffect::PushAll(const DistanceContext& context, Pushes pushes) {
    // An empty routine tells the attack that there is nothing to wait for.
    return pushes.routines.empty() ? Routine()
                                   : Waiter::ForAllEnumerator(*context.grid, std::move(pushes.routines));
}

}  // namespace quib
