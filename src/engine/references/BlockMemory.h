#pragma once

#include <cstddef>

namespace engine {

/// Allocates what a running game creates and destroys all the time: objects, components, routines. Blocks of
/// one size lie side by side, so that a frame touches few memory pages. That matters after each copy of the
/// game (see Rehearsal).
class BlockMemory {
public:
    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);
};

}  // namespace engine
