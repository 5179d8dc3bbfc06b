/*
 * Builds joins by awaiting handles one after another; as the routines already run by themselves,
 * this takes as long as the longest.
 */
#include "core/routines/Waiter.h"

#include "engine/objects/Component.h"

namespace quib {

// Takes the handles by value, so that they live in the coroutine across its waits.
Routine Waiter::ForAllEnumerator(std::vector<RoutineHandle> started) {
    for (const RoutineHandle& routine : started)
        co_await AwaitIfAny(routine);
}

RoutineHandle Waiter::ForAll(Component& host, std::vector<Routine> routines) {
    return host.Start(ForAllEnumerator(host, std::move(routines)));
}

Routine Waiter::Done(Routine routine, std::function<void()> callback) {
    co_await std::move(routine);
    // Calling an empty std::function would throw.
    if (callback) callback();
}

Routine Waiter::Done(RoutineHandle started, std::function<void()> callback) {
    co_await started;
    if (callback) callback();
}

Routine Waiter::WaitCoroutine(float seconds) {
    co_await Wait::ForSeconds(seconds);
}

}  // namespace quib
