#pragma once

#include <functional>
#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

/// Routines with a name, a condition or a sequel:
///
///     Koroutine::Start(*this, Blink(), "blink");                        // none if it blinks already
///     Koroutine::Start(*this, Blink(), "blink", Koroutine::Overwrite::Yes);
///     if (Koroutine::IsRunning(*this, "blink")) Koroutine::Stop(*this, "blink");
///
/// A name belongs to its host: two hosts may use the same one.
namespace quib::Koroutine {

using Condition = std::function<bool()>;
using Callback = std::function<void()>;
enum class Overwrite { No, Yes };

/// The condition is asked at once and then in every frame: once it doesn't hold, the routine is stopped.
/// `onComplete` is only called if the routine has finished.
RoutineHandle Start(Component& host, Routine routine, Callback onComplete = {}, Condition condition = {});
RoutineHandle StartWhile(Component& host, Routine routine, Condition condition);
RoutineHandle Start(Component& host, Routine routine, const std::string& name,
                    Overwrite overwrite = Overwrite::No, Condition condition = {});

bool IsRunning(const Component& host, const std::string& name);
void Stop(const Component& host, const std::string& name);

/// Waits again and again, a frame each time unless told otherwise, as long as the condition holds.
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
/// A call where a routine is wanted. It takes no time.
Routine Action(Callback callback);

}  // namespace quib::Koroutine
