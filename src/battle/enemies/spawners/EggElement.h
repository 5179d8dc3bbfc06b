#pragma once

#include "battle/grid/elements/DyingElement.h"

namespace quib {

/// Becomes a monster some turns after it has been woken.
class EggElement : public DyingElement {
public:
    ElementKind Kinds() const override { return ElementKind::Egg; }
    bool WillAttackPlayer() const override;
    Routine EnemyTurn() override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

    int turnsToHatch = 0;
    float idleAnimSpeedup = 2.5f;  // once it is awake
    Ref<CellElement> hatchling;
    Ref<Object> hatchingFX;
    int friendlyFireLight = 5;  // most damage that a light attack of a monster does

protected:
    void OnEnabled() override;
    void OnAddToFirstCell() override;

private:
    void QueueForTurn();
    void Alerted();

    int remainingTurns = 0;

    BOOST_DESCRIBE_CLASS(EggElement, (DyingElement),
                         (turnsToHatch, idleAnimSpeedup, hatchling, hatchingFX, friendlyFireLight), (), ())
};

}  // namespace quib
