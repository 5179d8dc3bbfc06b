/*
 * Runs a function on a stack of its own and switches between that and the caller's with
 * swapcontext. Run enters the work, and AllowPause, called somewhere inside it, leaves it again
 * once the caller's function says that time is up. The static underWay leads both AllowPause and
 * Begin to the work, and isTimeUp, set only while it runs, tells inside from outside.
 */
#include "engine/basics/LongWork.h"

#include <sys/mman.h>

#include <new>
#include <utility>

// Only linked into programs with sanitizers, which must be told when the stack changes.
extern "C" {
[[gnu::weak]] void __sanitizer_start_switch_fiber(void** kept, const void* to, size_t size);
[[gnu::weak]] void __sanitizer_finish_switch_fiber(void* kept, const void** from, size_t* size);
}

namespace engine {

static constexpr size_t stackSize = 8 << 20;  // like the program's own; only what is used takes memory
static LongWork* underWay = nullptr;

LongWork::LongWork(std::function<void()> work) : work(std::move(work)) {
    void* memory = mmap(nullptr, stackSize, PROT_READ | PROT_WRITE,
                        MAP_PRIVATE | MAP_ANONYMOUS | MAP_STACK | MAP_NORESERVE, -1, 0);
    if (memory == MAP_FAILED) throw std::bad_alloc();
    mprotect(memory, 4096, PROT_NONE);  // an overflow crashes instead of overwriting something
    own = {memory, stackSize};
    getcontext(&own.place);
    own.place.uc_stack = {.ss_sp = memory, .ss_flags = 0, .ss_size = stackSize};
    // When Begin returns, execution continues at the caller's place, which Change saves on each
    // entry.
    own.place.uc_link = &caller.place;
    makecontext(&own.place, &LongWork::Begin, 0);
    underWay = this;
}

LongWork::~LongWork() {
    // Work that is paused or was never started runs to its end here, as its stack may still hold
    // objects to destroy. What it throws now is dropped.
    Run([] { return false; });
    munmap(own.place.uc_stack.ss_sp, stackSize);
    if (underWay == this) underWay = nullptr;
}

void LongWork::Begin() {
    LongWork& self = *underWay;
    if (__sanitizer_finish_switch_fiber)
        __sanitizer_finish_switch_fiber(nullptr, &self.caller.memory, &self.caller.size);
    // An exception can't unwind from this stack into the caller's, so it is carried over in
    // `error` for Continue to throw.
    try {
        self.work();
    } catch (...) {
        self.error = std::current_exception();
    }
    self.isDone = true;
    // Null tells the sanitizer that this stack won't be entered again.
    if (__sanitizer_start_switch_fiber)
        __sanitizer_start_switch_fiber(nullptr, self.caller.memory, self.caller.size);
}

void LongWork::Change(Stack& from, Stack& to) {
    void* kept = nullptr;
    if (__sanitizer_start_switch_fiber) __sanitizer_start_switch_fiber(&kept, to.memory, to.size);
    swapcontext(&from.place, &to.place);
    if (__sanitizer_finish_switch_fiber) __sanitizer_finish_switch_fiber(kept, &to.memory, &to.size);
}

void LongWork::Run(const std::function<bool()>& isUp) {
    if (isDone) return;
    isTimeUp = &isUp;
    Change(caller, own);
    isTimeUp = nullptr;
}

bool LongWork::Continue(const std::function<bool()>& isUp) {
    Run(isUp);
    if (error) std::rethrow_exception(std::exchange(error, nullptr));
    return isDone;
}

void LongWork::AllowPause() {
    if (IsInsideWork() && (*underWay->isTimeUp)()) Change(underWay->own, underWay->caller);
}

bool LongWork::IsInsideWork() {
    return underWay && underWay->isTimeUp;
}

void LongWork::FinishPaused() {
    // Inside the work, Run would switch to the stack it is already on.
    if (underWay && !IsInsideWork()) underWay->Run([] { return false; });
}

}  // namespace engine
