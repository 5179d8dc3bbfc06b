#pragma once

#include "battle/enemies/bosses/BossElement.h"

namespace quib {

class GhostBossBehaviour;

/// Wispwane on the grid. Hits count only after enough bells have rung, and also clear the field of all other
/// monsters.
class WispmaidBossElement : public BossElement {
public:
    DamageResult ReceiveAttack(ElementAttack attack) override;
    bool Ignores(const ElementAttack& attack) const override;
    bool ShouldShowTargetMark(const CellMark&) const override { return IsVulnerable(); }
    Routine ReceiveTrigger(bool value, Ref<CellElement> sender) override;
    Routine EnemyTurn() override;

protected:
    Routine ReactToDamage() override;

private:
    /// Null before the level has started. Throws if it belongs to another boss.
    GhostBossBehaviour* OwnBehaviour() const;
    bool IsVulnerable() const;

    RoutineHandle moving;  // to her next place

    BOOST_DESCRIBE_CLASS(WispmaidBossElement, (BossElement), (), (), ())
};

}  // namespace quib
