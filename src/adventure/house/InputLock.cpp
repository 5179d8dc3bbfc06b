/*
 * Sets the lock on the current house's input when constructed and releases it when destroyed;
 * without a house or input, nothing happens.
 */
#include "adventure/house/InputLock.h"

#include "adventure/house/House.h"

namespace quib {

static void Set(bool value) {
    const House* house = House::Main();
    if (HouseInput* input = house ? house->PlayerInput() : nullptr) input->SetLockAdventureInput(value);
}

InputLock::InputLock() {
    Set(true);
}

InputLock::~InputLock() {
    Set(false);
}

}  // namespace quib
