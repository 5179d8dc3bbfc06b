/*
 * Keeps a list of the heroes whose planned position is in the line of fire, and shoots row by row
 * in the enemy turn if there are some. PlanChanged maintains the list, and UpdateMarks derives
 * `willActivate` and the marks from it. QueueForTurn checks the list once more before it signs up
 * for the turn. EnemyTurn doesn't use the marked cells but finds the rows anew, so it hits what is
 * in line at that moment.
 */
#include "battle/elements/hazards/TurretElement.h"

#include <algorithm>

#include "battle/elements/hazards/Hazard.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/field/Holds.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "core/random/Picks.h"
#include "engine/basics/Random.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "presentation/effects/Dovarozuv.h"
#include "presentation/effects/VisualRandom.h"

namespace quib {

REGISTER_COMPONENT(TurretElement)

void TurretElement::OnAddedToGrid() {
    CellElement::OnAddedToGrid();
    WhileOnGrid(Battle().OnPhaseChanged, &TurretElement::PhaseChanged);
    WhileOnGrid(Battle().OnEnemyQueueTurn, &TurretElement::QueueForTurn);
}

void TurretElement::OnWillRemoveFromGrid() {
    CellElement::OnWillRemoveFromGrid();
    heroes.End();
}

std::optional<glm::ivec2> TurretElement::EffectCoords() const {
    // Effects belong to the middle of the 3 × 3 cells, while the main cell is a corner.
    return MainCell() ? std::optional(MainCell()->coords + LineOfFire::fromCornerToCenter) : std::nullopt;
}

CellElement* TurretElement::TargetPlayer() const {
    auto distance = [&](const Ref<PlayerElement>& hero) {
        // Pairs compare by distance first, then by the flag, where false comes first: at distance
        // 4 each, Quib's (4, false) beats (4, true). Heroes without a cell get the largest
        // distance and come last.
        return std::pair(hero && hero->MainCell() ? GridTraversal::ManhattanDistance(*this, *hero)
                                                  : std::numeric_limits<int>::max(),
                         !(hero && hero->IsQuib()));
    };
    const auto nearest = std::ranges::min_element(heroesInRange, {}, distance);
    return nearest == heroesInRange.end() ? nullptr : nearest->Get();
}

// What it can hit.

PooledList<Cell*> TurretElement::CellsInRange() {
    PooledList<Cell*> cells;
    for (auto row = LineOfFire::FirstRow(*this, direction); row;
         row = LineOfFire::NextRow(*this, direction, *row))
        cells.insert(cells.end(), row->begin(), row->end());
    return cells;
}

/// A door in front of it may open some day.
bool TurretElement::IsBehindDoor() const {
    // Checks the three cells right in front: the turret reaches 1 cell from its centre, so 2 is
    // the first row outside.
    for (int lane = -1; lane <= 1; ++lane) {
        const Cell* cell = CurrentGrid()->TryCellAt(MainCell()->coords + LineOfFire::fromCornerToCenter +
                                                    GridTraversal::RotateToDirection({lane, 2}, direction));
        if (cell && Holds(*cell, ElementKind::Door)) return true;
    }
    return false;
}

void TurretElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Require(!const_cast<TurretElement*>(this)->CellsInRange().empty() || IsBehindDoor(),
                  "there is no room in front of it, so that it never shoots");
}

// What it sees.

void TurretElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelStart)
        heroes.Begin(this, &TurretElement::PlanChanged, &TurretElement::VisibilityChanged);
    if (to == Phase::LevelEnd) heroes.End();
    // UpdateMarks does nothing while `willActivate` stays the same, so the line is marked again
    // here.
    if (to == Phase::PlayerPlanification && willActivate) MarkLine();  // a door may have opened or closed
}

/// Also called when the battle is gone: an invisible hero becomes visible again when he leaves it.
void TurretElement::VisibilityChanged(MovingElement& hero) {
    const GridBattle* battle = GridBattle::Main();
    // In other phases the list stays as it is, and QueueForTurn sorts out the invisible heroes.
    if (battle && battle->CurrentPhase() == Phase::PlayerPlanification)
        PlanChanged(static_cast<PlayerElement&>(hero));
}

void TurretElement::PlanChanged(PlayerElement& hero) {
    if (!MainCell()) return;
    const auto line = CellsInRange();
    const bool isInRange = hero.IsGhostOrSelfVisible() && hero.GhostOrOwnCell() &&
                           std::ranges::find(line, hero.GhostOrOwnCell()) != line.end();
    // Removed in any case and added again if in range, so no hero is listed twice.
    std::erase(heroesInRange, &hero);
    if (isInRange) heroesInRange.push_back(&hero);
    UpdateMarks();
}

void TurretElement::UpdateMarks() {
    const bool value = !heroesInRange.empty();
    // Acts only on a change between nobody and somebody: a second hero in range changes nothing,
    // and the marks go when the last one leaves.
    if (std::exchange(willActivate, value) == value) return;
    if (value)
        MarkLine();
    else
        marks.ClearMarks(MarkTag::Attack);
}

void TurretElement::MarkLine() {
    Hazard::MarkCells(*this, CellsInRange(), damage, DamageType::Regular);
}

void TurretElement::QueueForTurn() {
    if (!MainCell() || !willActivate) return;
    // Heroes may have vanished or become invisible since their last plan. If nobody is left,
    // UpdateMarks disarms the turret, which is why `willActivate` is tested again below.
    std::erase_if(heroesInRange,
                  [](const Ref<PlayerElement>& hero) { return !hero || !hero->IsGhostOrSelfVisible(); });
    UpdateMarks();
    if (willActivate) Battle().QueueForEnemyTurn(*this);
}

// Its turn.

Routine TurretElement::EnemyTurn() {
    if (!MainCell()) co_return;
    Component* shown = Animation() ? static_cast<Component*>(Animation()) : this;
    const EffectTiming timing = Dovarozuv::Perform(attack, *shown);
    co_await UntilImpact(timing);
    int distance = 0;
    // The turret may be gone after the wait for the impact. Each further row is looked up only
    // after the previous one was hit.
    for (auto row = MainCell() ? LineOfFire::FirstRow(*this, direction) : std::nullopt; row;
         row = LineOfFire::NextRow(*this, direction, *row)) {
        ShowImpact(*row, distance++);
        for (const Cell* cell : *row)
            Hazard::StrikeCell(*this, *cell, damage, DamageType::Regular);
        if (stagger > 0) co_await Wait::ForSeconds(stagger);
        // Must come before the loop asks for the next row, which starts from the turret's
        // position.
        if (!MainCell()) co_return;
    }
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

/// In every second row, and always in the same lane on the screen.
void TurretElement::ShowImpact(const LineOfFire::Row& row, int distance) {
    // True for (1, 0) and (0, -1). These directions show the effect in rows 1, 3, 5, the other two
    // in rows 0, 2, 4.
    const bool isDownOrRight = direction.x - direction.y == 1;
    if (atkFX.empty() || distance % 2 != int(isDownOrRight)) return;
    const Ref<Object>& effect = RandomElement(atkFX, VisualRandom::Get());
    if (!effect) return;
    // Gives index 0 for (0, 1) and (1, 0), and index 2 for (0, -1) and (-1, 0), so it is an outer
    // lane each time.
    const Cell& cell = *row[1 - direction.x - direction.y];
    const glm::vec3 scale = effect->transform.LocalScale();
    // Sideways shots mirror the effect. Its own x scale is replaced, only y and z are kept.
    CurrentGrid()
        ->InstantiateInCell(*effect, cell.coords)
        .transform.SetLocalScale({direction.x == 0 ? 1 : -1, scale.y, scale.z});
}

}  // namespace quib
