/*
 * Keeps track of which driver is the main one, the current phase and the elements in the battle.
 * SetCurrentPhase is the core: it announces the change, stores the new phase, stops the old
 * phase's routine and then notifies the listeners.
 */
#include "battle/grid/field/BattleDriver.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "battle/grid/field/CellElement.h"
#include "core/objects/InstanceOf.h"
#include "engine/fields/Enums.h"
#include "engine/frame/Raise.h"
#include "engine/frame/World.h"

namespace quib {

BattleDriver* BattleDriver::Main() {
    return InstanceOf<BattleDriver>().Get();
}

bool BattleDriver::BecomeMain() {
    Ref<BattleDriver>& main = InstanceOf<BattleDriver>();
    // Another driver can take over only once the former main one is gone.
    if (!main) main = this;
    return main == this;
}

BattleDriver& Battle() {
    if (BattleDriver* main = BattleDriver::Main()) return *main;
    throw std::logic_error("there is no battle");
}

bool BattleDriver::ClaimVictory() {
    if (!ClaimLevelEnd()) return false;
    Raise(OnVictoryClaimed, "OnVictoryClaimed");
    return true;
}

void BattleDriver::SetCurrentPhase(Phase value) {
    if (value == phase) return;
    if (isBeforeChange)
        throw std::logic_error("Cannot change phase during OnBeforePhaseChanged! (Trying to change to " +
                               std::string(NameOf(value)) + ")");
    const Phase old = phase;
    isBeforeChange = true;
    // Listeners still see the old phase here, and an attempt to change it again throws.
    OnBeforePhaseChanged.FireWithCatch("OnBeforePhaseChanged", old, value);
    isBeforeChange = false;

    phase = value;
    // The field is emptied before the routine stops, so code that runs meanwhile doesn't find the
    // old handle.
    std::exchange(phaseRoutine, {}).Stop();
    if (value == Phase::LevelEnd) isLevelEnding = true;
    if (value == Phase::LevelStart) {
        isLevelEnding = false;
        onLevelStart.FireWithCatch("OnLevelReady");
        // Listeners are called for one level start only and must subscribe again for the next.
        onLevelStart.Clear();
    }
    OnPhaseChanged.FireWithCatch("OnPhaseChanged", old, value);
}

void BattleDriver::QueueForEnemyTurn(CellElement& element) {
    enemyTurnElements.push_back(&element);
}

void BattleDriver::RegisterElement(CellElement& element) {
    elements.push_back(&element);
    OnElementAddedToGrid(element);
}

void BattleDriver::RemoveElement(CellElement& element) {
    auto found = std::ranges::find(elements, &element);
    if (found != elements.end()) elements.erase(found);
}

}  // namespace quib
