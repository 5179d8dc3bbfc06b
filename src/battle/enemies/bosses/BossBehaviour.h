#pragma once

#include "battle/enemies/bosses/BaseBossBehaviour.h"
#include "battle/enemies/bosses/BossElement.h"

namespace quib {

/// The base of a boss's behaviour: he has stages and a context of his own, and takes his turn with them.
///
///     struct SnailPhase : BossPhase { ... };
///     class SnailContext : public BaseBossContext { ... };
///     class SnailBossBehaviour : public BossBehaviour<SnailPhase, SnailContext> { ... };
///
/// One with a common base between, such as the LaserBossBehaviour, names that last.
template <class OwnPhase, class OwnContext, class Base = BaseBossBehaviour>
class BossBehaviour : public Base {
public:
    std::vector<const BossPhase*> Phases() const override {
        std::vector<const BossPhase*> all;
        for (const OwnPhase& phase : phases)
            all.push_back(&phase);
        return all;
    }

    std::vector<OwnPhase> phases;  // one with a maxHitpoints of 1 among them

protected:
    /// The next step of his cycle.
    virtual Routine DoStep(Ref<BossElement> boss, std::shared_ptr<OwnContext> context, OwnPhase phase) = 0;
    /// Once in a battle, before it begins: looks for what he needs in this level. False, after saying why, if
    /// something is missing: then he does nothing.
    virtual bool Initialize(BossElement&, OwnContext&) const { return true; }

    /// None as long as he isn't ready. Throws if it is that of another behaviour.
    std::shared_ptr<OwnContext> ContextOf(const BossElement& boss) const {
        if (!boss.bossContext) return {};
        return {boss.bossContext, &dynamic_cast<OwnContext&>(*boss.bossContext)};
    }
    const OwnPhase& PhaseOf(const BossElement& boss) const { return phases.at(boss.CurrentBossPhase()); }

private:
    std::shared_ptr<BaseBossContext> CreateContext(BossElement& boss) final {
        auto context = std::make_shared<OwnContext>();
        return Initialize(boss, *context) ? context : nullptr;
    }
    Routine TakeTurn(Ref<BossElement> boss) final { return DoStep(boss, ContextOf(*boss), PhaseOf(*boss)); }

    BOOST_DESCRIBE_CLASS(BossBehaviour, (Base), (phases), (), ())
};

}  // namespace quib
