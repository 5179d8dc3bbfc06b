#pragma once

#include "core/collections/PooledList.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Runs the routines one after another, and then releases the list's memory.
inline Routine WaitAndDispose(PooledList<Routine> routines) {
    for (Routine& routine : routines)
        co_await AwaitIfAny(std::move(routine));
}

}  // namespace quib
