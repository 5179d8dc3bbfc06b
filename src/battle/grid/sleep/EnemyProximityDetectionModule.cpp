/*
 * Wakes sleeping monsters when a hero comes within reach and sight, and passes the alarm from
 * monster to monster. Modules are listed in a registry of the current World while they are enabled
 * and their element is on the grid. When the phase changes to PlayerResolution, a sleeping module
 * tests both heroes and calls Activate, which wakes others through the registry.
 * FindEnemiesToAlert works out such a chain without waking anybody, for the marks and for alerts
 * around a given element.
 */
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"

#include <algorithm>

#include "battle/grid/LevelPart.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/GridLines.h"
#include "battle/grid/sleep/AlertMark.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(EnemyProximityDetectionModule)

namespace {

/// All modules whose element is on the grid, in order of arrival.
struct ProximityModules : LevelPart {
    void ResetLevelState() override { all.clear(); }
    void Add(EnemyProximityDetectionModule& module) { all.push_back(&module); }
    void Remove(EnemyProximityDetectionModule& module) { std::erase(all, Ref(&module)); }

    std::vector<Ref<EnemyProximityDetectionModule>> all;
};

ProximityModules& Registry() {
    return World::Current().Part<ProximityModules>();
}

}  // namespace

void EnemyProximityDetectionModule::OnModuleEnable() {
    if (GridBattle* battle = GridBattle::Main())
        WhileEnabled(battle->OnPhaseChanged, &EnemyProximityDetectionModule::PhaseChanged);
    WhileEnabled(Element()->OnCellChanged, &EnemyProximityDetectionModule::CellChanged);
    exclamationMark = Owner().GetInChildren<AlertMark>(Include::All);
    ActivateAlertMark(false);
    // A module that was alerted before it was disabled stays awake, whatever startsAwake says.
    isAlerted |= startsAwake;
    // An element that is already on the grid has no arrival for CellChanged to report.
    if (Element()->MainCell()) Registry().Add(*this);
}

void EnemyProximityDetectionModule::OnModuleDisable() {
    Registry().Remove(*this);
}

void EnemyProximityDetectionModule::CellChanged(Cell* oldCell, std::span<const Ref<Cell>>, CellElement&) {
    const bool isOnGrid = Element()->MainCell();
    // Only an arrival adds the module. A move from cell to cell would otherwise list it twice.
    if (isOnGrid && !oldCell) Registry().Add(*this);
    if (!isOnGrid) Registry().Remove(*this);
}

void EnemyProximityDetectionModule::PhaseChanged(Phase, Phase to) {
    if (to != Phase::PlayerResolution || isAlerted || !Element()->MainCell()) return;
    for (MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
        if (hero && ShouldDetect(*hero)) return Activate();
}

void EnemyProximityDetectionModule::ActivateAlertMark(bool show) {
    if (exclamationMark) exclamationMark->SetShouldBeVisible(show);
}

void EnemyProximityDetectionModule::Activate() {
    if (isAlerted || !Element()->MainCell()) return;
    // Set before the loop, so that CanBeWoken is false when a woken neighbor looks for others. Two
    // monsters in reach of each other would otherwise recurse forever.
    isAlerted = true;
    // Goes over a copy, as handlers of OnAlerted may change the registry or destroy a module.
    for (const auto& other : EnumeratePooledCopy(Registry().all))
        if (other && other->CanBeWoken() && ShouldActivate(*other->Element())) other->Activate();
    OnAlerted();
}

bool EnemyProximityDetectionModule::ShouldDetect(MovingElement& hero, int overrideDistance) const {
    const Cell* cell = hero.GhostOrOwnCell();
    if (!cell) return false;
    const bool isVisible = hero.IsGhostOrSelfVisible();
    // An override distance doesn't help here: with a distance of 0 for invisible heroes, they stay
    // unnoticed at any range.
    if (!isVisible && gridInvisibleDetectionDistance == 0) return false;
    const int ownDistance = isVisible ? gridDetectionDistance : gridInvisibleDetectionDistance;
    // With an own distance of 4, an override of -1 gives 4, and one of 2 gives 2. An override of 0
    // counts too.
    const int reach = overrideDistance >= 0 ? overrideDistance : ownDistance;
    return GridTraversal::ManhattanDistance(*Element(), cell->coords) <= reach && Sees(*cell);
}

bool EnemyProximityDetectionModule::ShouldActivate(const CellElement& other) const {
    // Must come first, since Sees and its argument dereference the main cells.
    if (!Element()->MainCell() || !other.MainCell()) return false;
    return gridProximityActivationDistance != 0 &&
           GridTraversal::ManhattanDistance(*Element(), other) <= gridProximityActivationDistance &&
           Sees(*other.MainCell());
}

bool EnemyProximityDetectionModule::Sees(const Cell& end) const {
    // The end cell itself lets the ray through, so whoever stands there can't block the view of
    // himself.
    return allSeeing || &end == GridTraversal::ObliqueRaycast(*Element()->MainCell(), end, [&](Cell& cell) {
               return &cell == &end || !Element()->IsBlockedByCell(cell, Blocking::Sight);
           });
}

EnemyProximityDetectionModule::Modules EnemyProximityDetectionModule::FindEnemiesToAlert(
    std::initializer_list<MovingElement*> heroes, int overrideDistance) {
    Modules found;
    for (const auto& module : Registry().all) {
        const bool isDetecting = std::ranges::any_of(heroes, [&](MovingElement* hero) {
            return hero && module->CanBeWoken() && module->ShouldDetect(*hero, overrideDistance);
        });
        // It may be in the list already, woken by an earlier one. If A notices the hero and wakes
        // B, B is skipped here even if it notices him too.
        if (isDetecting && std::ranges::find(found, module) == found.end())
            module->AddWithThoseItWakes(found);
    }
    return found;
}

void EnemyProximityDetectionModule::AddWithThoseItWakes(Modules& found) {
    // Added before looking further, which ends the recursion when two monsters would wake each
    // other.
    found.push_back(this);
    for (const auto& other : Registry().all)
        if (other->CanBeWoken() && std::ranges::find(found, other) == found.end() &&
            ShouldActivate(*other->Element()))
            other->AddWithThoseItWakes(found);
}

void EnemyProximityDetectionModule::UpdateEnemiesToAlert() {
    for (const auto& module : Registry().all)
        module->ActivateAlertMark(false);
    for (const auto& module : FindEnemiesToAlert({Battle().QuibPlayer(), Battle().ZendriPlayer()}, -1))
        module->ActivateAlertMark(true);
}

int EnemyProximityDetectionModule::MarkEnemiesInRange(MovingElement& center, int range) {
    // Leaves the marks that are already showing, unlike UpdateEnemiesToAlert.
    const Modules found = FindEnemiesToAlert({&center}, range);
    for (const auto& module : found)
        module->ActivateAlertMark(true);
    return int(found.size());
}

int EnemyProximityDetectionModule::AlertEnemiesInRange(MovingElement& center, int range) {
    // Collected before anybody wakes, so the result also counts those that are woken by others in
    // the loop.
    const Modules found = FindEnemiesToAlert({&center}, range);
    for (const auto& module : found)
        if (module) module->Activate();  // does nothing if another one has already woken it
    return int(found.size());
}

}  // namespace quib
