/*
 * Runs a fuse that drops by one whenever the Hazards phase begins while the cube is in a cell. At
 * zero the cube marks the cells in range and queues itself for the enemy turn, where Explode
 * strikes everything in them except the cube and then destroys it. The marks belong to the current
 * cell, so they are cleared when it leaves and set again when it arrives. remainingTurns holds the
 * whole state, and -1 stops both the queueing and a second explosion.
 */
#include "battle/enemies/elements/ExplodingCubeElement.h"

#include <algorithm>

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/traversal/GridAreas.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(ExplodingCubeElement)

void ExplodingCubeElement::OnEnabled() {
    MovingElement::OnEnabled();
    GridBattle* battle = GridBattle::Main();
    if (!battle) return;
    WhileEnabled(battle->OnPhaseChanged, &ExplodingCubeElement::PhaseChanged);
    WhileEnabled(battle->OnEnemyQueueTurn, &ExplodingCubeElement::QueueForTurn);
}

// The fuse is set here and not in OnAddedToCell, so that being pushed to another cell doesn't
// restart it.
void ExplodingCubeElement::OnAddedToGrid() {
    MovingElement::OnAddedToGrid();
    remainingTurns = explosionTurns;
}

void ExplodingCubeElement::OnAddedToCell() {
    MovingElement::OnAddedToCell();
    ShowFuse();
    if (remainingTurns == 0) MarkExplosion();
}

void ExplodingCubeElement::OnWillRemoveFromCell() {
    MovingElement::OnWillRemoveFromCell();
    marks.ClearMarks(MarkTag::Attack);
}

void ExplodingCubeElement::PhaseChanged(Phase, Phase to) {
    if (to != Phase::Hazards || !MainCell() || remainingTurns <= 0) return;
    --remainingTurns;
    ShowFuse();
    if (remainingTurns == 0) MarkExplosion();
}

void ExplodingCubeElement::ShowFuse() {
    if (!Animation() || countdown.empty() || remainingTurns < 0) return;
    // With 3 clips and 5 turns left, clip 2 shows until fewer than 2 turns remain; then clips 1
    // and 0 follow.
    Animation()->ChangeIdle(countdown[std::min(remainingTurns, int(countdown.size()) - 1)]);
}

void ExplodingCubeElement::QueueForTurn() {
    if (MainCell() && remainingTurns == 0) Battle().QueueForEnemyTurn(*this);
}

void ExplodingCubeElement::MarkExplosion() {
    marks.ClearMarks(MarkTag::Attack);
    const AttackMark* look = CurrentGrid()->markTemplates.ForDamage(explosionDamage, DamageType::Regular);
    // Without a mark for this damage the cells stay unmarked, but the cube still explodes.
    if (!look || !look->mark) return;
    for (Cell* cell : GridTraversal::IterateCellsWithinRange(*MainCell(), explosionRange))
        marks.MarkCell(*cell, {*look->mark, MarkTag::Attack, look->color});
}

Routine ExplodingCubeElement::Explode(Ref<CellElement> origin) {
    if (remainingTurns < 0 || !MainCell()) co_return;
    // Set before the first wait, so that a second call during the effect, say from the enemy turn
    // after a bump, ends at once.
    remainingTurns = -1;
    co_await UntilImpact(Dovarozuv::Perform(explosionEffect, *this));
    // The cube can lose its cell while the effect plays, and the range is measured from that cell.
    if (!MainCell()) co_return;
    // Blows can remove elements from the cell, hence the loop over a copy and the null check.
    for (Cell* cell : GridTraversal::IterateCellsWithinRange(*MainCell(), explosionRange))
        for (const Ref<CellElement>& element : EnumeratePooledCopy(cell->Elements()))
            if (element && element != this)
                element->ReceiveAttack({.damage = explosionDamage,
                                        .damageType = explosionDamageType,
                                        .origin = origin ? origin : Ref<CellElement>(this),
                                        .attacker = this});
    DestroyWithWarning(Owner());
}

DamageResult ExplodingCubeElement::ApplyBumpDamage(CellElement& pusher, CellElement& target, int bumpDamage,
                                                   DamageType bumpDamageType) {
    // Goes off whatever is left of the fuse, with the pusher as origin of the blast. The explosion
    // runs on its own, while the bump damage is returned right away.
    if (target.Is(ElementKind::Boss)) {
        Start(Explode(&pusher));
        bumpDamageType = bumpDamageType | DamageType::Boss;
    }
    return MovingElement::ApplyBumpDamage(pusher, target, bumpDamage, bumpDamageType);
}

}  // namespace quib
