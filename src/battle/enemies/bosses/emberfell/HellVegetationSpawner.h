#pragma once

#include "battle/grid/elements/DyingElement.h"
#include "battle/grid/view/AnimationPair.h"

namespace quib {

/// A hatch in the floor. From time to time a monster climbs out. It closes when nothing stands on it.
class HellVegetationSpawner : public DyingElement {
public:
    bool WillAttackPlayer() const override { return remainingTurns <= 0; }
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    Routine EnemyTurn() override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

    int closedTurns = 0;
    std::vector<Ref<Tracked>> spawnElements;  // in turn: templates, or groups to pick one from at random
    int friendlyFireLight = 5;                // most damage that a light attack of a monster does
    AnimationPair close, closeIdle;
    AnimationPair open, openIdle;
    AnimationPair spawn;

protected:
    void OnAddedToGrid() override;

private:
    void OnEnemyQueueTurn();
    void SetClosed(bool value);
    void Spawn();

    bool isClosed = true;
    int remainingTurns = 0;
    int spawnIndex = 0;

    BOOST_DESCRIBE_CLASS(HellVegetationSpawner, (DyingElement),
                         (closedTurns, spawnElements, friendlyFireLight, close, closeIdle, open, openIdle,
                          spawn),
                         (), ())
};

}  // namespace quib
