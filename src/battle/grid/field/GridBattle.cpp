/*
 * Keeps the state of the running battle and tells listeners when it changes. SetCurrentPhase
 * drives the turn: it announces the change, stops the old phase's routine, and announces again
 * once the new phase holds. One shared reference holds the main battle; BecomeMain fills it if it
 * is empty, and Main and Battle read it.
 */
#include "battle/grid/field/GridBattle.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "battle/grid/field/CellElement.h"
#include "core/objects/InstanceOf.h"
#include "engine/fields/Enums.h"
#include "engine/frame/Raise.h"
#include "engine/frame/World.h"

namespace quib {

GridBattle* GridBattle::Main() {
    return InstanceOf<GridBattle>().Get();
}

bool GridBattle::BecomeMain() {
    Ref<GridBattle>& main = InstanceOf<GridBattle>();
    if (!main) main = this;
    return main == this;
}

GridBattle& Battle() {
    if (GridBattle* main = GridBattle::Main()) return *main;
    throw std::logic_error("there is no battle");
}

bool GridBattle::ClaimVictory() {
    if (!ClaimLevelEnd()) return false;
    // Set before raising, so that listeners already see the victory as claimed.
    isVictoryClaimed = true;
    Raise(OnVictoryClaimed, "OnVictoryClaimed");
    return true;
}

void GridBattle::SetCurrentPhase(Phase value) {
    if (value == phase) return;
    if (isBeforeChange)
        throw std::logic_error("Cannot change phase during OnBeforePhaseChanged! (Trying to change to " +
                               std::string(NameOf(value)) + ")");
    const Phase old = phase;
    isBeforeChange = true;
    OnBeforePhaseChanged.FireWithCatch("OnBeforePhaseChanged", old, value);
    isBeforeChange = false;

    phase = value;
    std::exchange(phaseRoutine, {}).Stop();
    if (value == Phase::LevelEnd) isLevelEnding = true;
    if (value == Phase::LevelStart) {
        isLevelEnding = isVictoryClaimed = false;
        // The phase is already LevelStart here, so an action that calls OnLevelReady gets its call
        // at once instead of subscribing, and Clear doesn't lose it.
        onLevelStart.FireWithCatch("OnLevelReady");
        onLevelStart.Clear();
    }
    OnPhaseChanged.FireWithCatch("OnPhaseChanged", old, value);
}

void GridBattle::QueueForEnemyTurn(CellElement& element) {
    enemyTurnElements.push_back(&element);
}

void GridBattle::RegisterElement(CellElement& element) {
    // Listed first, so that listeners find the element in AllElements.
    elements.push_back(&element);
    OnElementAddedToGrid(element);
}

void GridBattle::RemoveElement(CellElement& element) {
    auto found = std::ranges::find(elements, &element);
    if (found != elements.end()) elements.erase(found);
}

}  // namespace quib
