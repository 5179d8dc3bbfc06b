#pragma once

#include <ucontext.h>

#include <cstddef>
#include <exception>
#include <functional>

namespace engine {

/// Work that takes longer than a frame, written as one plain function. It has its own stack, so it can pause
/// wherever it calls `AllowPause`, however deep in its calls:
///
///     LongWork reading([&] { ReadAll(); });
///     while (!reading.Continue(isFrameFull)) co_await NextFrame();
///
/// There is only one at a time. It isn't a thread: nothing else runs while it does.
class LongWork {
public:
    explicit LongWork(std::function<void()> work);
    LongWork(const LongWork&) = delete;
    /// Finishes the work.
    ~LongWork();

    /// Runs until the work may pause and the time is up. True if it is done. Throws what the work has thrown.
    bool Continue(const std::function<bool()>& isTimeUp);
    bool IsDone() const { return isDone; }

    /// Does nothing outside such work.
    static void AllowPause();
    static bool IsInsideWork();
    /// For callers that need something the paused work has only half done.
    static void FinishPaused();

private:
    struct Stack {
        const void* memory = nullptr;
        size_t size = 0;
        ucontext_t place{};  // where it paused
    };

    static void Begin();
    static void Change(Stack& from, Stack& to);
    void Run(const std::function<bool()>& isTimeUp);

    std::function<void()> work;
    const std::function<bool()>* isTimeUp = nullptr;  // set only while it runs
    std::exception_ptr error;
    bool isDone = false;
    Stack own, caller;
};

}  // namespace engine
