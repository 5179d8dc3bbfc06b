/*
 * Hands over the collected reactions once: the list is empty afterwards.
 */
#include "battle/grid/attacks/AttackReactions.h"

#include "core/routines/Waiter.h"

namespace quib {

Routine AttackReactions::AttackerWaitCoroutine() {
    return routines.empty() ? Routine() : Waiter::ForAllEnumerator(std::exchange(routines, {}));
}

}  // namespace quib
