#pragma once

#include "battle/flow/foresight/IHidingPlace.h"
#include "battle/grid/elements/DyingElement.h"

namespace quib {

struct EnemyQueueTurnEventArgs;

/// An illusion. Whatever is in its cells when it comes isn't seen, can't be hit and does nothing, until the
/// glitch is cleaned away, a hero steps into it, or somebody in it moves. If a monster hides there it is
/// enough that a hero stops near it.
class GlitchElement : public DyingElement, public IHidingPlace {
public:
    Blocking BlockingForElement(CellElement& element, DamageType damageType) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;
    /// Whether it can be hurt later, if it is hidden here.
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
    void SomebodyCame(Cell&, CellElement& element);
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
