#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/frame/Raise.h"

namespace quib {

/// Calls all listeners, even if one throws, which is logged. For changes that no faulty listener may stop.
template <class... Args>
void InvokeWithCatch(const Multicast<Args...>& event, Passed<Args>... args) {
    Raise(event, "a listener", args...);
}

/// Collects what all listeners return, so that their routines can run side by side:
///
///     co_await Waiter::ForAll(*this, InvokeAndCollect(OnExecuteAttack));
///
/// If each listener should see what the one before has done, await AwaitedHooks::Ask instead.
template <class Result, class... Args>
std::vector<Result> InvokeAndCollect(const ListenerList<Result, Args...>& event, Passed<Args>... args) {
    std::vector<Result> results;
    for (const auto& listener : event.Listeners())
        if (listener.IsAlive()) results.push_back(listener(args...));
    return results;
}

}  // namespace quib
