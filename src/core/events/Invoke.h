#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/frame/Raise.h"

namespace quib {

/// Tells all listeners, even if one of them throws: that is logged, and the next one hears it. For changes
/// that no faulty listener may stop.
template <class... Args>
void InvokeWithCatch(const Multicast<Args...>& event, Passed<Args>... args) {
    Raise(event, "a listener", args...);
}

/// What all listeners answer, so that their routines can run side by side:
///
///     co_await Waiter::ForAll(*this, InvokeAndCollect(OnExecuteAttack));
///
/// If each should see what the one before has done, await AwaitedHooks::Ask instead.
template <class Result, class... Args>
std::vector<Result> InvokeAndCollect(const ListenerList<Result, Args...>& event, Passed<Args>... args) {
    std::vector<Result> results;
    for (const auto& listener : event.Listeners())
        if (listener.IsAlive()) results.push_back(listener(args...));
    return results;
}

}  // namespace quib
