#pragma once

#include "core/Engine.h"

namespace quib {

/// Keeps the player from doing anything in the adventure for the length of a scope, even if the routine that
/// holds it is ended from outside. There is one lock, and no count: the first to let go opens it.
class InputLock {
public:
    InputLock();
    ~InputLock();
    InputLock(const InputLock&) = delete;
};

}  // namespace quib
