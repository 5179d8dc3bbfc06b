#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

/// Joins routines:
///
///     co_await Waiter::ForAll(*this, quib->Attack(), guest->Attack());
///
/// A join ends when all its routines have ended. Those that were stopped or have failed count, too, so a join
/// never hangs. Each routine runs on the host by itself, and goes on if only the join is stopped.
namespace quib::Waiter {

/// Starts the routines in their order and returns the join, which runs on the same host. If any of them is
/// empty, the join takes at least one frame.
RoutineHandle ForAll(Component& host, std::vector<Routine> routines);

/// The same for a few. Empty routines are ignored.
template <class... Others>
RoutineHandle ForAll(Component& host, Routine first, Others... others) {
    std::vector<Routine> routines;
    auto add = [&](Routine& routine) {
        if (routine) routines.push_back(std::move(routine));
    };
    add(first);
    (add(others), ...);
    return ForAll(host, std::move(routines));
}

/// The join as a routine that isn't started yet.
Routine ForAllEnumerator(Component& host, std::vector<Routine> routines);
/// Joins routines that are already running.
Routine ForAllEnumerator(std::vector<RoutineHandle> started);

/// Calls `callback` when the routine has ended, however it ended.
template <class Callback>
Routine Done(Routine routine, Callback callback) {
    co_await std::move(routine);
    callback();
}

template <class Callback>
Routine Done(RoutineHandle started, Callback callback) {
    co_await started;
    callback();
}

/// A wait in the game's time, where a Routine is expected.
Routine WaitCoroutine(float seconds);

}  // namespace quib::Waiter
