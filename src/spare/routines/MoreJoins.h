#pragma once

#include "core/routines/Waiter.h"

/// Joins that the game doesn't need.
namespace quib::Waiter {

/// The join of a few routines, not started yet. Empty ones are ignored.
template <class... Others>
Routine ForAllCoroutine(Component& host, Routine first, Others... others) {
    std::vector<Routine> routines;
    auto add = [&](Routine& routine) {
        if (routine) routines.push_back(std::move(routine));
    };
    add(first);
    (add(others), ...);
    return ForAllEnumerator(host, std::move(routines));
}
/// The same for routines that are already running.
template <class... Others>
Routine ForAllCoroutine(Component&, RoutineHandle first, Others... others) {
    return ForAllEnumerator(std::vector<RoutineHandle>{first, others...});
}

/// Starts the join of routines that are already running.
template <class... Others>
RoutineHandle ForAll(Component& host, RoutineHandle first, Others... others) {
    return host.Start(ForAllCoroutine(host, first, others...));
}
/// The same for a list. If any of them is empty, the join takes at least one frame.
RoutineHandle ForAll(Component& host, std::vector<RoutineHandle> started);

}  // namespace quib::Waiter

namespace quib {

/// Does nothing and returns an empty handle if there is no routine.
inline RoutineHandle StartCoroutineOn(Routine routine, Component& host) {
    return routine ? host.Start(std::move(routine)) : RoutineHandle();
}

}  // namespace quib
