#include "battle/grid/attacks/AttackReactions.h"

namespace quib {

Routine AttackReactions::AttackerWaitCoroutine() {
    return routines.empty() ? Routine() : WaitFor(std::exchange(routines, {}));
}

Routine AttackReactions::WaitFor(std::vector<RoutineHandle> routines) {
    for (RoutineHandle& reaction : routines)
        co_await AwaitIfAny(reaction);
}

}  // namespace quib
