#pragma once

#include "battle/enemies/bosses/BossElement.h"

namespace quib {

class GhostBossBehaviour;

/// Wispwane on the grid. Bells speak to her, and only after enough of them a hit counts: that also clears the
/// field of all others.
class WispmaidBossElement : public BossElement {
public:
    DamageResult ReceiveAttack(ElementAttack attack) override;
    Routine ReceiveTrigger(bool value, Ref<CellElement> sender) override;

protected:
    Routine AnswerDamage() override;

private:
    /// None before the level has started. Throws if it is that of another boss.
    GhostBossBehaviour* OwnBehaviour() const;
    bool IsVulnerable() const;

    BOOST_DESCRIBE_CLASS(WispmaidBossElement, (BossElement), (), (), ())
};

}  // namespace quib
