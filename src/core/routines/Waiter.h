#pragma once

#include <functional>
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

/// Joins routines that are already running.
Routine ForAllEnumerator(std::vector<RoutineHandle> started);
/// The join as a routine that isn't started yet. Takes a std::vector or any other sequence, and starts each
/// routine before it asks for the next.
template <class Sequence>
Routine ForAllEnumerator(Ref<Component> host, Sequence routines) {
    std::vector<RoutineHandle> started;
    bool hasNone = false;
    for (Routine& routine : routines) {
        hasNone |= !routine;
        started.push_back(host->Start(std::move(routine)));
    }
    if (hasNone) co_await NextFrame();
    co_await ForAllEnumerator(std::move(started));
}
template <class Sequence>
Routine ForAllEnumerator(Component& host, Sequence routines) {
    return ForAllEnumerator(Ref(&host), std::move(routines));
}

/// Calls `callback`, if any, when the routine has ended, however it ended.
Routine Done(Routine routine, std::function<void()> callback);
Routine Done(RoutineHandle started, std::function<void()> callback);

/// A wait in the game's time, where a Routine is expected.
Routine WaitCoroutine(float seconds);

}  // namespace quib::Waiter
