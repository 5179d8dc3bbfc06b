#pragma once

#include "battle/flow/foresight/IHidingPlace.h"
#include "battle/grid/elements/DyingElement.h"

namespace quib {

struct EnemyQueueTurnEventArgs;

/// An illusion. Whatever is in its cells when it appears is hidden, can't be hit and does nothing, until the
/// glitch is cleaned away, a hero steps into it, or something in it moves. If it hides a monster, a hero who
/// stops nearby is enough.
class GlitchElement : public DyingElement, public IHidingPlace {
public:
    /// Heroes may walk into it, unless something in it is in their way.
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    Blocking BlockingForElement(CellElement& element, DamageType damageType) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;
    /// Whether an element hidden here can be hurt once it is back.
    void SetHitpointsEnabled(const CellElement& element, bool value);

    int enemyPlayerDistance = 0;  // in steps

protected:
    void OnEnabled() override;
    void OnAddedToCell() override;
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

private:
    struct GlitchedTarget {
        Ref<CellElement> element;
        Blocking originalBlocking;
        bool originalHitpointsEnabled;
    };

    void PhaseWillChange(Phase from, Phase to);
    void ElementEntered(Cell&, CellElement& element);
    void GlitchedMoved(Cell*, std::span<const Ref<Cell>>, CellElement&);
    void SkipTurn(EnemyQueueTurnEventArgs& turn);
    bool HidesOnlyMonsters() const;

    void GlitchAll();
    void Glitch(CellElement& element);
    void Forget(CellElement& element);
    void Destruct();
    Routine WaitAndDeglitchAll();
    Routine Deglitch(GlitchedTarget target);
    void DeathIsOver(HitpointsModule&);

    std::vector<GlitchedTarget> glitched;
    bool readyToDestroy = false;
    bool waitingForDestroy = false;  // what it hides is coming back

    BOOST_DESCRIBE_CLASS(GlitchElement, (DyingElement), (enemyPlayerDistance), (), ())
};

}  // namespace quib
