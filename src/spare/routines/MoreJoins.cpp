/*
 * Starts a join for routines that already run, which first gives up one frame if any handle in the
 * list is empty.
 */
#include "spare/routines/MoreJoins.h"

#include <algorithm>

namespace quib {

static Routine JoinStarted(std::vector<RoutineHandle> started) {
    if (std::ranges::find(started, RoutineHandle()) != started.end()) co_await NextFrame();
    co_await Waiter::ForAllEnumerator(std::move(started));
}

RoutineHandle Waiter::ForAll(Component& host, std::vector<RoutineHandle> started) {
    return host.Start(JoinStarted(std::move(started)));
}

}  // namespace quib
