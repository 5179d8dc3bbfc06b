#pragma once

#include <ucontext.h>

#include <cstddef>
#include <exception>
#include <functional>

namespace engine {

/// Work that is too long for one frame, written as if it weren't. It has a stack of its own, so that it can
/// stand still wherever it calls `MayPause`, however deep that is:
///
///     LongWork reading([&] { ReadAll(); });
///     while (!reading.GoOn(isFrameFull)) co_await NextFrame();
///
/// There is one at a time. It isn't a thread: nothing else happens while it goes on.
class LongWork {
public:
    explicit LongWork(std::function<void()> work);
    LongWork(const LongWork&) = delete;
    /// Does what is left.
    ~LongWork();

    /// Until it may pause and the time is up. True if all is done. Throws what the work has thrown.
    bool GoOn(const std::function<bool()>& isTimeUp);
    bool IsDone() const { return isDone; }

    /// Does nothing if no such work is going on.
    static void MayPause();
    static bool IsGoingOn();
    /// For callers that need something it has only half done.
    static void FinishPaused();

private:
    struct Stack {
        const void* memory = nullptr;
        size_t size = 0;
        ucontext_t place{};  // at which it stands still
    };

    static void Begin();
    static void Change(Stack& from, Stack& to);
    void Run(const std::function<bool()>& isTimeUp);

    std::function<void()> work;
    const std::function<bool()>* isTimeUp = nullptr;  // while it goes on
    std::exception_ptr error;
    bool isDone = false;
    Stack own, caller;
};

}  // namespace engine
