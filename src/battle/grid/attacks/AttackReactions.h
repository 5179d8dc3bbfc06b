#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/references/Tracked.h"
#include "engine/routines/Routine.h"

namespace quib {

/// What an attack has triggered and its attacker waits for: somebody staggers, a boss loses an arm.
///
///     AttackReactions reactions;
///     element->ReceiveAttack({.damage = 3, .attacker = this, .waitOnCoroutines = &reactions});
///     co_await AwaitIfAny(reactions.AttackerWaitCoroutine());
///
/// Attacks refer to this weakly, since they may be remembered longer than their attacker waits.
class AttackReactions : public Tracked {
public:
    void Add(RoutineHandle reaction) { routines.push_back(std::move(reaction)); }

    /// Ends with the last reaction. Empty if there are none.
    Routine AttackerWaitCoroutine();

private:
    std::vector<RoutineHandle> routines;
};

}  // namespace quib
