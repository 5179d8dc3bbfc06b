#pragma once

#include "core/collections/PooledList.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Runs them one after the other, each to its end, and then gives back the memory of the list.
inline Routine WaitAndDispose(PooledList<Routine> routines) {
    for (Routine& routine : routines)
        co_await AwaitIfAny(std::move(routine));
}

}  // namespace quib
