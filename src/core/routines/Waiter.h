#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

/// Joins routines:
///
///     co_await Waiter::ForAll(*this, quib->Attack(), guest->Attack());
///
/// A join ends when all of them have ended. One that is stopped or fails has ended, too, so a join never
/// hangs. They run on the host, each for itself, and go on if only the join is stopped.
namespace quib::Waiter {

/// Starts them in their order, and returns the join, which is under way on the same host. A "none" among them
/// takes one frame.
RoutineHandle ForAll(Component& host, std::vector<Routine> routines);

/// The same for a few; a "none" among them counts for nothing.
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

/// The join as a routine that is yet to be awaited or started.
Routine ForAllEnumerator(Component& host, std::vector<Routine> routines);
/// The same for some that are under way already.
Routine ForAllEnumerator(std::vector<RoutineHandle> started);

/// Makes a call when the routine has ended, however it did.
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

/// Seconds of the game's time as a routine, where one is expected.
Routine WaitCoroutine(float seconds);

}  // namespace quib::Waiter
