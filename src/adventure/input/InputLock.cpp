/*
 * Locks and unlocks through the house's AdventureInputManager, looked up anew each time; if there
 * is none, nothing happens.
 */
#include "adventure/input/InputLock.h"

#include "adventure/input/AdventureInputManager.h"

namespace quib {

static void Set(bool value) {
    if (AdventureInputManager* input = AdventureInputManager::Main()) input->SetLockAdventureInput(value);
}

InputLock::InputLock() {
    Set(true);
}

InputLock::~InputLock() {
    Set(false);
}

}  // namespace quib
