/*
 * Keeps the one exit through which the level can be ended, and passes the player's choice on to
 * it. An exit has to unregister before another can take its place.
 */
#include "battle/flow/display/LevelEnder.h"

#include "engine/log/Log.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

// Gives an empty name for null, which dynamic_cast passes through, and for an ender that is no
// component.
static std::string NameOf(const IEndLevel* ender) {
    const auto* component = dynamic_cast<const Component*>(ender);
    return component ? component->Owner().Name() : "";
}

// Registering the current one again is allowed and changes nothing. A different one is turned
// away, and the first stays.
void LevelEnder::Register(IEndLevel& ender) {
    if (Check(!current || current.Get() == &ender,
              "Cannot register level ender '{0}': '{1}' already registered", NameOf(&ender),
              NameOf(current.Get())))
        current = &ender;
}

void LevelEnder::Unregister(IEndLevel& ender) {
    // One that was turned away may still unregister later, and must not remove the one that is
    // registered.
    if (current.Get() != &ender) return;
    current = nullptr;
}

void LevelEnder::TriggerLevelEnd() {
    if (current) current->EndLevel();
}

}  // namespace quib
