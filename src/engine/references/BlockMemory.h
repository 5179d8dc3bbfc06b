#pragma once

#include <cstddef>

namespace engine {

/// Base of what a game in full swing makes and loses all the time: objects, components, routines. Things of
/// one size lie side by side. So a frame touches few pages of memory, which counts after each copy of the
/// game (see Rehearsal), and the system is seldom asked for more.
class BlockMemory {
public:
    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);
};

}  // namespace engine
