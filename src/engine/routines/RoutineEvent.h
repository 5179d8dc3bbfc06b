#pragma once

#include "engine/events/Event.h"
#include "engine/routines/Routine.h"

namespace engine {

/// An event whose listeners may take their time. Each returns a routine, which may be empty. The next
/// listener is called when that routine has ended:
///
///     RoutineEvent<Phase> OnBeforePhase;
///     co_await OnBeforePhase.Ask(phase);
template <class... Args>
class RoutineEvent : public ListenerList<Routine, Args...> {
public:
    Routine Ask(Args... args) const { return AskInTurn(this->Listeners(), args...); }

private:
    using Snapshot = typename ListenerList<Routine, Args...>::Snapshot;

    static Routine AskInTurn(Snapshot listeners, Args... args) {
        for (const auto& listener : listeners)
            if (listener.IsAlive()) co_await listener(args...);
    }
};

}  // namespace engine
