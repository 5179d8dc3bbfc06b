#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/references/Tracked.h"
#include "engine/routines/Routine.h"

namespace quib {

/// What an attack has set off and its attacker waits for: somebody staggers, a boss loses an arm.
///
///     AttackReactions reactions;
///     element->ReceiveAttack({.damage = 3, .attacker = this, .waitOnCoroutines = &reactions});
///     co_await AwaitIfAny(reactions.AttackerWaitCoroutine());
///
/// An attack may be remembered longer than its attacker waits; then there is nobody left to add to.
class AttackReactions : public Tracked {
public:
    void Add(RoutineHandle reaction) { routines.push_back(std::move(reaction)); }

    /// Ends with the last of them. None if there are none.
    Routine AttackerWaitCoroutine();

private:
    std::vector<RoutineHandle> routines;
};

}  // namespace quib
