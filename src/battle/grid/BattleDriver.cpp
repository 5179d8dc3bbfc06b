/*
 * Steps a battle through its phases and keeps the list of its elements. SetCurrentPhase tells
 * listeners while the old phase still holds, then switches, stops the old phase's routine and
 * tells them again. One driver can be the main one, and Battle() throws if there is none.
 */
#include "battle/grid/BattleDriver.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "battle/grid/elements/CellElement.h"
#include "core/objects/InstanceOf.h"
#include "engine/data/Enums.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"

namespace quib {
namespace {

// Logs what a handler throws and lets it go no further, so SetCurrentPhase still resets
// isBeforeChange and completes the switch.
template <class... Args>
void FireWithCatch(FEvent<Args...>& event, std::string_view name, Passed<Args>... args) {
    try {
        event.Fire(args...);
    } catch (...) {
        LogCurrentException(event.Faulty(), name);
    }
}

}  // namespace

BattleDriver* BattleDriver::Main() {
    return InstanceOf<BattleDriver>().Get();
}

// The first driver to ask wins. Later ones get false while it is still set; the main one itself
// gets true again.
bool BattleDriver::BecomeMain() {
    Ref<BattleDriver>& main = InstanceOf<BattleDriver>();
    if (!main) main = this;
    return main == this;
}

BattleDriver& Battle() {
    if (BattleDriver* main = BattleDriver::Main()) return *main;
    throw std::logic_error("there is no battle");
}

void BattleDriver::SetCurrentPhase(Phase value) {
    if (value == phase) return;
    // Thrown from within a handler, this ends up in FireWithCatch, and the outer change goes on.
    if (isBeforeChange)
        throw std::logic_error("Cannot change phase during OnBeforePhaseChanged! (Trying to change to " +
                               std::string(NameOf(value)) + ")");
    const Phase old = phase;
    isBeforeChange = true;
    FireWithCatch(OnBeforePhaseChanged, "OnBeforePhaseChanged", old, value);
    isBeforeChange = false;

    phase = value;
    // The member is emptied before Stop runs.
    std::exchange(phaseRoutine, {}).Stop();
    if (value == Phase::LevelEnd) isLevelEnding = true;
    if (value == Phase::LevelStart) {
        isLevelEnding = false;
        FireWithCatch(onLevelStart, "OnLevelReady");
        // Subscriptions last for one level start.
        onLevelStart.Clear();
    }
    FireWithCatch(OnPhaseChanged, "OnPhaseChanged", old, value);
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
