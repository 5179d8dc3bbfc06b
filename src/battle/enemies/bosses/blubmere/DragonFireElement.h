#pragma once

#include "battle/grid/Phase.h"
#include "battle/grid/field/CellElement.h"

namespace quib {

/// Fire on the floor. It burns anyone in its cell, friend and foe alike, until it burns out or somebody puts
/// it out.
class DragonFireElement : public CellElement {
public:
    ElementKind Kinds() const override { return ElementKind::Trap; }

    /// Restarts its burning time.
    void Refresh() { burningFor = 0; }
    void Quench();

    DamageResult ReceiveAttack(ElementAttack attack) override;
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;

    int burnTurns = 1;  // counted in hazards phases
    int damage = 0;
    DamageType damageType = DamageType::Regular;
    DamageType quenchWith = DamageType::Regular;  // an attack with all of these puts it out

protected:
    void OnEnabled() override;
    void OnAddedToCell() override;

private:
    void Burn(CellElement& element);
    void ElementEntered(Cell&, CellElement& element) { Burn(element); }
    void PhaseChanged(Phase from, Phase to);
    Routine GoOut();

    int burningFor = 0;

    BOOST_DESCRIBE_CLASS(DragonFireElement, (CellElement), (burnTurns, damage, damageType, quenchWith), (),
                         ())
};

}  // namespace quib
