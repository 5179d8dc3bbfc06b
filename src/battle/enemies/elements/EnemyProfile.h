#pragma once

#include "battle/enemies/elements/EnemyPatternContext.h"
#include "battle/flow/heroes/Profile.h"

namespace quib {

class EnemyElement;

/// What a kind of monster can do: its attacks, and its behaviours in order of preference. The first one that
/// wants the turn gets it.
///
/// An attack can take several turns, and heroes see it coming:
///
///     delayTurns  attackBeforeMove  turn 1               turn 2                       turn 3
///     0           no                walks and attacks    plans again
///     1           no                walks, shows it      attacks                      plans again
///     0           yes               walks, shows it      attacks first, plans again
///     1           yes               walks, shows it      shows it                     attacks first
class EnemyProfile : public Profile {
public:
    /// The plan for the turn that begins; `last` is the previous one.
    EnemyPatternContext PrepareTurn(EnemyElement& element, EnemyPatternContext last) const;
    /// Does what is left of the last plan, before anybody moves. Empty if nothing is left.
    Routine DoRolloverTurn(Ref<EnemyElement> element, EnemyPatternContext context) const;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) const;

    std::vector<Ref<EnemyBehaviour>> behaviours;

private:
    static bool ShouldAbortTurn(const EnemyPatternContext& context);

    BOOST_DESCRIBE_CLASS(EnemyProfile, (Profile), (behaviours), (), ())
};

}  // namespace quib
