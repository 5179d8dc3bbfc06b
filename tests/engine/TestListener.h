#pragma once

#include <type_traits>
#include <utility>

#include "engine/events/Listener.h"

namespace engine {

/// Calls a function for an event, so that tests need no listener class:
///
///     int clicks = 0;
///     const TestListener listener(button.OnClick, [&] { ++clicks; });
///
/// The function may also take the event's arguments. It is called until the listener is destroyed.
template <class Hear>
class TestListener : public Tracked {
public:
    template <template <class...> class AnyEvent, class... Args>
    TestListener(AnyEvent<Args...>& event, Hear hear) : hear(std::move(hear)) {
        event.Subscribe(this, &TestListener::template Heard<Args...>);
    }

private:
    template <class... Args>
    void Heard(Passed<Args>... args) {
        if constexpr (std::is_invocable_v<Hear&, Passed<Args>...>)
            hear(args...);
        else
            hear();
    }

    Hear hear;
};

}  // namespace engine
