#pragma once

#include "battle/enemies/bosses/BossElement.h"
#include "battle/flow/foresight/ILooksForHeroes.h"

namespace quib {

/// Velloquet on the grid. No hero can hurt him; his own buttons can, through a turret.
class SpyBossElement : public BossElement, public ILooksForHeroes {
public:
    bool Ignores(const ElementAttack& attack) const override;
    bool ShouldShowTargetMark(const CellMark&) const override { return false; }
    /// A turret's shot at him, on behalf of the button that fired it.
    Routine ReceiveTrigger(bool value, Ref<CellElement> sender) override;
    Routine EnemyTurn() override;

    const Object* GazeMark() const override { return gazeMark.Get(); }

    Multicast<> OnRecreateMaze;

    Ref<Object> gazeMark;

protected:
    void OnAddedToGrid() override;

private:
    void WatchFirstTurn(Phase from, Phase to);
    Routine MissedDialogEnemyTurn();

    bool hasDoneEnemyTurn = false;

    BOOST_DESCRIBE_CLASS(SpyBossElement, (BossElement), (gazeMark), (), ())
};

}  // namespace quib
