#pragma once

#include <iterator>
#include <optional>
#include <tuple>

#include "core/Engine.h"
#include "engine/frame/Raise.h"

namespace quib {

/// Calls all listeners, even if one throws, which is logged. For changes that no faulty listener may stop.
template <class... Args>
void InvokeWithCatch(const Multicast<Args...>& event, Passed<Args>... args) {
    Raise(event, "a listener", args...);
}

/// What the listeners of an event answer, each asked only when the loop gets to it. See InvokeAndCollect.
template <class Result, class... Args>
class Answers {
public:
    class Iterator {
    public:
        explicit Iterator(const Answers& question)
            : question(question), listeners(question.event->Listeners()), next(listeners.begin()) {
            Ask();
        }

        Result& operator*() { return *answer; }
        Iterator& operator++() {
            Ask();
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return !answer; }

    private:
        void Ask() {
            answer.reset();
            while (!answer && next != listeners.end())
                if (const auto& listener = *next++; listener.IsAlive())
                    answer.emplace(std::apply(listener, question.args));
        }

        const Answers& question;
        const typename ListenerList<Result, Args...>::Snapshot listeners;
        const Listener<Result, Args...>* next;
        std::optional<Result> answer;
    };

    Answers(const ListenerList<Result, Args...>& event, Passed<Args>... args)
        : event(&event), args(args...) {}

    Iterator begin() const { return Iterator(*this); }
    std::default_sentinel_t end() const { return {}; }

private:
    Ref<const ListenerList<Result, Args...>> event;
    std::tuple<Args...> args;
};

/// Asks the listeners one after another. Once you leave the loop, the rest aren't asked:
///
///     for (bool agrees : InvokeAndCollect(OnBeforeClosing, menu))
///         if (!agrees) return;
///
/// Their routines can run side by side: each has begun before the next listener is asked.
///
///     co_await Waiter::ForAllEnumerator(*this, InvokeAndCollect(OnExecuteAttack));
///
/// If each routine should have ended before that, await RoutineEvent::Ask instead.
template <class Result, class... Args>
Answers<Result, Args...> InvokeAndCollect(const ListenerList<Result, Args...>& event, Passed<Args>... args) {
    return {event, args...};
}

}  // namespace quib
