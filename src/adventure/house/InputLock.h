#pragma once

#include "core/Engine.h"

namespace quib {

/// Locks the player's input in the house for the length of a scope, even if the routine that holds it is
/// stopped from outside. Locks don't nest: the first one to end unlocks the input.
class InputLock {
public:
    InputLock();
    ~InputLock();
    InputLock(const InputLock&) = delete;
};

}  // namespace quib
