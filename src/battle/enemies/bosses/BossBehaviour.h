#pragma once

#include <algorithm>

#include "battle/enemies/bosses/BaseBossBehaviour.h"
#include "battle/enemies/bosses/BossElement.h"

namespace quib {

/// Base for the behaviour of a boss with stages and a context of his own.
///
///     struct SnailPhase : BossPhase { ... };
///     class SnailContext : public BaseBossContext { ... };
///     class SnailBossBehaviour : public BossBehaviour<SnailPhase, SnailContext> { ... };
///
/// With a base in between, such as LaserBossBehaviour, pass that as the last argument.
template <class OwnPhase, class OwnContext, class Base = BaseBossBehaviour>
class BossBehaviour : public Base {
public:
    std::vector<const BossPhase*> Phases() const override {
        std::vector<const BossPhase*> all;
        for (const OwnPhase& phase : phases)
            all.push_back(&phase);
        return all;
    }

    std::vector<OwnPhase> phases;  // one of them needs a `maxHitpoints` of 1

protected:
    /// The next step of his cycle.
    virtual Routine DoStep(Ref<BossElement> boss, std::shared_ptr<OwnContext> context, OwnPhase phase) = 0;
    /// Called once, before the battle begins, to look up what he needs in the level. False, after logging
    /// why, if something is missing; he then does nothing.
    virtual bool Initialize(BossElement&, OwnContext&) const { return true; }

    /// Null until he is initialized. Throws if the context belongs to another behaviour.
    std::shared_ptr<OwnContext> ContextOf(const BossElement& boss) const {
        if (!boss.bossContext) return {};
        return {boss.bossContext, &dynamic_cast<OwnContext&>(*boss.bossContext)};
    }
    /// His current stage. If he hasn't reached any, the one that begins first.
    const OwnPhase& PhaseOf(const BossElement& boss) const {
        const int current = boss.CurrentBossPhase();
        return current >= 0 ? phases.at(current)
                            : *std::ranges::max_element(phases, {}, &OwnPhase::maxHitpoints);
    }

private:
    std::shared_ptr<BaseBossContext> CreateContext(BossElement& boss) final {
        auto context = std::make_shared<OwnContext>();
        return Initialize(boss, *context) ? context : nullptr;
    }
    Routine TakeTurn(Ref<BossElement> boss) final { return DoStep(boss, ContextOf(*boss), PhaseOf(*boss)); }

    BOOST_DESCRIBE_CLASS(BossBehaviour, (Base), (phases), (), ())
};

}  // namespace quib
