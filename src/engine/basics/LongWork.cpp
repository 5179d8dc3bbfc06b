#include "engine/basics/LongWork.h"

#include <sys/mman.h>

#include <new>
#include <utility>

namespace engine {

static constexpr size_t stackSize = 8 << 20;  // as the program's own; it takes only what is used
static LongWork* underWay = nullptr;

LongWork::LongWork(std::function<void()> work) : work(std::move(work)) {
    void* memory = mmap(nullptr, stackSize, PROT_READ | PROT_WRITE,
                        MAP_PRIVATE | MAP_ANONYMOUS | MAP_STACK | MAP_NORESERVE, -1, 0);
    if (memory == MAP_FAILED) throw std::bad_alloc();
    mprotect(memory, 4096, PROT_NONE);  // whoever needs more crashes, and overwrites nothing
    stack = static_cast<std::byte*>(memory);
    getcontext(&here);
    here.uc_stack = {.ss_sp = stack, .ss_flags = 0, .ss_size = stackSize};
    here.uc_link = &caller;
    makecontext(&here, &LongWork::Begin, 0);
    underWay = this;
}

LongWork::~LongWork() {
    Run([] { return false; });
    munmap(stack, stackSize);
    if (underWay == this) underWay = nullptr;
}

void LongWork::Begin() {
    LongWork& self = *underWay;
    try {
        self.work();
    } catch (...) {
        self.error = std::current_exception();
    }
    self.isDone = true;
}

void LongWork::Run(const std::function<bool()>& isUp) {
    if (isDone) return;
    isTimeUp = &isUp;
    swapcontext(&caller, &here);
    isTimeUp = nullptr;
}

bool LongWork::GoOn(const std::function<bool()>& isUp) {
    Run(isUp);
    if (error) std::rethrow_exception(std::exchange(error, nullptr));
    return isDone;
}

void LongWork::MayPause() {
    if (IsGoingOn() && (*underWay->isTimeUp)()) swapcontext(&underWay->here, &underWay->caller);
}

bool LongWork::IsGoingOn() {
    return underWay && underWay->isTimeUp;
}

void LongWork::FinishPaused() {
    if (underWay && !IsGoingOn()) underWay->Run([] { return false; });
}

}  // namespace engine
