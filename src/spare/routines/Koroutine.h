#pragma once

#include <functional>
#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

/// Routines with a name, a condition or a callback:
///
///     Koroutine::Start(*this, Blink(), "blink");                        // null if it blinks already
///     Koroutine::Start(*this, Blink(), "blink", Koroutine::Overwrite::Yes);
///     if (Koroutine::IsRunning(*this, "blink")) Koroutine::Stop(*this, "blink");
///
/// Names are separate for each host.
namespace quib::Koroutine {

using Condition = std::function<bool()>;
using Callback = std::function<void()>;
enum class Overwrite { No, Yes };

/// Checks the condition now and in every frame, and stops the routine when it fails. Calls `onComplete` only
/// if the routine finishes.
RoutineHandle Start(Component& host, Routine routine, Callback onComplete = {}, Condition condition = {});
RoutineHandle StartWhile(Component& host, Routine routine, Condition condition);
RoutineHandle Start(Component& host, Routine routine, const std::string& name,
                    Overwrite overwrite = Overwrite::No, Condition condition = {});

bool IsRunning(const Component& host, const std::string& name);
void Stop(const Component& host, const std::string& name);

/// Waits repeatedly, by default for one frame, as long as the condition holds.
template <class Condition, class AnyWait = NextFrame>
Routine While(Condition condition, AnyWait yieldUsing = {}) {
    while (condition())
        co_await yieldUsing;
}
template <class Condition, class AnyWait = NextFrame>
Routine Until(Condition condition, AnyWait yieldUsing = {}) {
    while (!condition())
        co_await yieldUsing;
}
/// Wraps a call as a routine that ends at once.
Routine Action(Callback callback);

}  // namespace quib::Koroutine
