/*
 * Runs a hatch that releases one element each time it opens. OnEnemyQueueTurn counts the closed
 * turns down and queues the hatch, EnemyTurn opens it and spawns, and a later queue round closes
 * it once its cell can be entered. SetClosed keeps state, countdown, sorting and animations in
 * step.
 */
#include "battle/enemies/bosses/emberfell/HellVegetationSpawner.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(HellVegetationSpawner)

void HellVegetationSpawner::OnAddedToGrid() {
    DyingElement::OnAddedToGrid();
    WhileOnGrid(Battle().OnEnemyQueueTurn, &HellVegetationSpawner::OnEnemyQueueTurn);
    isClosed = true;
    remainingTurns = closedTurns;
    if (Animation()) Animation()->ChangeIdle(closeIdle);
}

void HellVegetationSpawner::OnEnemyQueueTurn() {
    // The round that closes it doesn't count. With closedTurns at 2, the next round leaves 1 and
    // the one after queues it.
    if (!isClosed) {
        if (CanTraverseCell(*MainCell())) SetClosed(true);
    } else if (--remainingTurns <= 0) {
        Battle().QueueForEnemyTurn(*this);
    }
}

void HellVegetationSpawner::SetClosed(bool value) {
    isClosed = value;
    if (value) remainingTurns = closedTurns;
    gridSorting = value ? GridSorting::Default : GridSorting::Background;  // guests stand on the open one
    UpdateSorting();
    if (Animation()) {
        Animation()->PlayAnimation(value ? close : open);
        Animation()->ChangeIdle(value ? closeIdle : openIdle);
    }
}

Routine HellVegetationSpawner::EnemyTurn() {
    if (isClosed && MainCell()) {
        // Opening comes first, so the hatch already has its open cost and background sorting when
        // the element is added.
        SetClosed(false);
        Spawn();
    }
    return {};
}

void HellVegetationSpawner::Spawn() {
    if (spawnElements.empty()) return;
    // Three entries are used in the order 0, 1, 2, 0. The index moves on even if an entry yields
    // no element.
    const Ref<Tracked> entry = spawnElements[spawnIndex++ % spawnElements.size()];
    CellElement* original = entry ? ToCellElement(entry.Get()) : nullptr;
    if (!original) return;
    CellElement& spawned = CurrentGrid()->InstantiateElement(*original, MainCell()->coords, entry.Get());
    MainCell()->AddElement(spawned);
    spawned.WasSpawnedBy(*this);
    if (Animation()) Animation()->PlayAnimation(spawn);
}

GridTraversal::Cost HellVegetationSpawner::CalculateTraversingCostInternal(CellElement& traverser,
                                                                           bool willStopInCell) {
    return isClosed ? DyingElement::CalculateTraversingCostInternal(traverser, willStopInCell)
                    : GridTraversal::DefaultCost;
}

DamageResult HellVegetationSpawner::ReceiveAttack(ElementAttack attack) {
    const DamageResult result = EnemyElement::HandleFriendlyFire(attack, friendlyFireLight);
    return WasIgnored(result) ? result : DyingElement::ReceiveAttack(attack);
}

}  // namespace quib
