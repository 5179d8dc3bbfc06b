/*
 * Lets a weakened monster hunt a minion and regain hitpoints by biting it. Use wants the turn when
 * its hitpoints are at or below maxHitpoints and a minion is found within maxDistance. DoTurn,
 * given that plan, turns to the prey, bites and heals.
 */
#include "battle/enemies/behaviours/EatSmallMonstersBehaviour.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(EatSmallMonstersBehaviour)

using GridTraversal::ManhattanDistance;

bool EatSmallMonstersBehaviour::Use(EnemyElement& element, const EnemyProfile&,
                                    EnemyPatternContext& context) {
    if (!element.Hitpoints() || element.Hitpoints()->Hitpoints() > maxHitpoints) return false;
    return ClosestElement(element, maxDistance, GridTraversal::ReachCellOverlapNeighbor, context,
                          [](CellElement& other) { return other.Is(ElementKind::Minion); });
}

Routine EatSmallMonstersBehaviour::DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) {
    const Ref<CellElement>& prey = context.target;
    // The prey may be gone by now, or still more than one cell away; then the turn ends without
    // bite or healing.
    if (!element->MainCell() || !prey || !prey->MainCell() || ManhattanDistance(*element, *prey) > 1)
        return {};
    const auto direction = GridTraversal::DirectionTo(*element, prey->MainCell()->coords);
    if (direction != GridTraversal::NoDirection) element->SetDirection(direction);
    if (element->Animation()) element->Animation()->PlayAnimation(AnimationType::Attack);
    ElementAttack bite{.damage = 1'000'000, .origin = element, .attacker = element};
    if (prey->Hitpoints())
        prey->Hitpoints()->Damage(bite);  // directly, as ReceiveAttack would ignore friendly fire
    // Relies on Use, which declines for a monster without a hitpoints module.
    element->Hitpoints()->Heal(healHitpoints);
    return {};
}

}  // namespace quib
