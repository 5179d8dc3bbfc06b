#include "battle/flow/display/LevelEnder.h"

#include "engine/log/Log.h"

namespace quib {

void LevelEnder::Register(IEndLevel& ender) {
    if (current && current.Get() != &ender) {
        LogError("Another exit already waits for the player to end the level");
        return;
    }
    current = &ender;
}

void LevelEnder::Unregister(IEndLevel& ender) {
    if (current.Get() != &ender) return;
    current = nullptr;
}

void LevelEnder::TriggerLevelEnd() {
    if (current) current->EndLevel();
}

}  // namespace quib
