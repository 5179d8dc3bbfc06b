#include <sys/mman.h>
#include <unistd.h>

#include <cerrno>
#include <cstdint>
#include <cstdlib>

// A graphics driver that draws in software keeps its pictures in memory of the program's own. It gets them
// here, and is the only one who wants so much at once from this function. The sanitizers have their own.
#if defined(__GLIBC__) && !defined(SANITIZE)

extern "C" void* __libc_memalign(size_t alignment, size_t size);

/// In large pages a texture costs a fraction of the time when it is first written. And no copy of the game
/// draws: without the driver's memory it is made sooner, and the game's next frame needn't copy the pictures
/// into which it draws.
static void Advise(void* memory, size_t size) {
    const bool hasPagesOfItsOwn = static_cast<const size_t*>(memory)[-1] & 2;  // says the C library's heap
    if (!hasPagesOfItsOwn) return;
    const uintptr_t page = uintptr_t(sysconf(_SC_PAGESIZE));
    const uintptr_t start = (uintptr_t(memory) + page - 1) / page * page;
    const uintptr_t end = (uintptr_t(memory) + size) / page * page;
    madvise(reinterpret_cast<void*>(start), end - start, MADV_HUGEPAGE);
    madvise(reinterpret_cast<void*>(start), end - start, MADV_DONTFORK);
}

extern "C" int posix_memalign(void** memory, size_t alignment, size_t size) noexcept {
    constexpr size_t large = 1 << 20;
    if (alignment % sizeof(void*) != 0 || (alignment & (alignment - 1)) != 0 || alignment == 0) return EINVAL;
    void* made = __libc_memalign(alignment, size);
    if (!made) return ENOMEM;
    if (size >= large) Advise(made, size);
    *memory = made;
    return 0;
}

#endif
