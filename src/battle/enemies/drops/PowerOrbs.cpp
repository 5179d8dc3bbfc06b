/*
 * Decides at random whether a dying monster leaves an orb of power, finds a cell for it, and
 * breaks orbs when there are too many. TryDrop rolls the chance, asks FindPlace for a cell, and
 * records the flight as pending so that FindAll counts it before it lands. Both FindPlace and
 * RemoveExcess measure orbs by their distance to the nearest hero. PhaseChanged has to hear of
 * phase changes, since it resets the count of drops and removes the excess that TryDrop leaves
 * standing during PlayerResolution.
 */
#include "battle/enemies/drops/PowerOrbs.h"

#include <algorithm>

#include "battle/enemies/drops/IPowerOrb.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/field/GridLines.h"
#include "battle/grid/field/Holds.h"
#include "core/random/Picks.h"
#include "engine/log/Log.h"

namespace quib {

// Returns the largest int if no hero has a cell. FindPlace then accepts such a distance as long as
// it has set no limit.
static int DistanceToClosestPlayer(glm::ivec2 coords) {
    int closest = std::numeric_limits<int>::max();
    for (const Ref<PlayerElement>& hero : HeroBattle::Current().heroes.All())
        if (const Cell* cell = hero ? hero->GhostOrOwnCell() : nullptr)
            closest = std::min(closest, GridTraversal::ManhattanDistance(cell->coords, coords));
    return closest;
}

// Lists orbs that lie on a cell and can still be picked up, then those in flight, which have a
// null `orb` and the coords where they will land.
std::vector<PowerOrbs::Orb> PowerOrbs::FindAll() const {
    std::vector<Orb> all;
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (auto* orb = dynamic_cast<IPowerOrb*>(element.Get());
            orb && orb->HoldsPower() && orb->CanBePickedUp() && element->MainCell())
            all.push_back({orb, element->MainCell()->coords});
    for (const Pending& pending : pendingAttackDrops)
        if (pending.flight && !pending.flight->IsAborted()) all.push_back({nullptr, pending.coords});
    return all;
}

bool PowerOrbs::IsAnyFlying() const {
    return std::ranges::any_of(pendingAttackDrops, [](const Pending& one) { return bool(one.flight); });
}

// A failed roll raises the next chance. With a chance of 0.2 and an empty pool, the first roll
// succeeds up to 0.2 + 0.2 * 0.8 = 0.36, the second up to 0.2 + 0.4 * 0.8 = 0.52. The early return
// comes before the pool grows, so deaths beyond the limit don't add to it.
void PowerOrbs::TryDrop(float chance, Cell& deathCell, CellElement& dead) {
    if (!attackDrop || deathCell.HomeGrid().blueprint->disableOnlyRedOrbsDrops ||
        dropsThisPhase >= maxAttackDrops || SpecialAttackBuff::IsProvisionalFullCharge())
        return;
    chance *= attackDropsChanceFactor;
    attackDropPool += chance;
    if (World::Current().random.Value() > chance + attackDropPool * (1 - std::clamp(chance, 0.0f, 1.0f)))
        return;
    // Emptied before the search for a place, so a successful roll uses up the pool even if no cell
    // is found.
    attackDropPool = 0;
    std::erase_if(pendingAttackDrops, [](const Pending& one) { return !one.flight; });
    Cell* place = FindPlace(deathCell, dead);
    if (!place) return;
    ++dropsThisPhase;
    auto& flight =
        *deathCell.HomeGrid().InstantiateInCell(attackDrop->Owner(), deathCell.coords).Get<GridDropEffect>();
    // Recorded before RemoveExcess runs, so that the new orb counts towards the limit.
    pendingAttackDrops.push_back({&flight, place->coords});
    flight.DoEffect(*place);
    // During PlayerResolution the excess stays until PhaseChanged sees that phase end.
    if (Battle().CurrentPhase() != Phase::PlayerResolution) RemoveExcess();
}

static bool IsBesideHero(glm::ivec2 coords) {
    return std::ranges::any_of(HeroBattle::Current().heroes.All(), [&](const Ref<PlayerElement>& hero) {
        const Cell* cell = hero ? hero->GhostOrOwnCell() : nullptr;
        return cell && GridTraversal::OffsetDistance(cell->coords, coords) <= 1;
    });
}

/// Near where the monster died, where heroes can fetch it, but not under their feet. If there are enough orbs
/// already, no farther from the heroes than those.
Cell* PowerOrbs::FindPlace(Cell& deathCell, CellElement& dead) const {
    // With a limit of 3 and orbs at distances 2, 4 and 5, the new one may land at most 5 away.
    // RemoveExcess then breaks the one at 5.
    const auto orbs = FindAll();
    int farthest = std::numeric_limits<int>::max();
    if (int(orbs.size()) >= maxAttackDrops) {
        farthest = 0;
        for (const Orb& orb : orbs)
            farthest = std::max(farthest, DistanceToClosestPlayer(orb.coords));
    }
    std::vector<glm::ivec2> own{deathCell.coords};
    for (glm::ivec2 offset : dead.multiCell)
        own.push_back(deathCell.coords + offset);

    auto isFree = [&](Cell& cell) {
        // Not CanTraverseCell: a ghost passes walls, but heroes don't.
        const bool isTaken = dead.CellElement::CostForTraversingCell(cell, true).IsImpassable();
        return !std::ranges::count(own, cell.coords) &&
               !std::ranges::count(orbs, cell.coords, &Orb::coords) && !isTaken &&
               !Holds(cell, ElementKind::Pickup | ElementKind::Enemy);
    };
    // The ray starts at the death cell and has to end at the very cell asked for, so anything that
    // blocks a BigAttack on the way rules it out.
    auto canFlyTo = [&](Cell& cell) {
        return &cell == GridTraversal::ObliqueRaycast(deathCell, cell, [&](Cell& crossed) {
            return !dead.IsBlockedByCell(crossed, Blocking::BigAttack);
        });
    };
    PooledList<glm::ivec2> visited;
    // Draws around a random cell of the monster, so large ones drop orbs around their whole body.
    // A repeated draw costs a try as well, which bounds the loop even if no cell fits.
    for (int tries = 0; tries < 100; ++tries) {
        const glm::ivec2 from = RandomElement(own);
        const glm::ivec2 coords = from + GridTraversal::RandomOffset(1, std::max(attackDropDistance, 1));
        if (std::ranges::count(visited, coords)) continue;
        visited.push_back(coords);
        Cell* cell = deathCell.HomeGrid().TryCellAt(coords);
        if (cell && DistanceToClosestPlayer(coords) <= farthest && !IsBesideHero(coords) && isFree(*cell) &&
            canFlyTo(*cell))
            return cell;
    }
    LogInfo("Failed to find cell for power orb (remaining tries = 0, visited = {0})", visited.size());
    return nullptr;
}

/// Orbs in flight stay.
void PowerOrbs::RemoveExcess() {
    // Flying orbs count towards the excess but can't be broken. With a limit of 3, three on the
    // ground and one in flight, the farthest on the ground breaks.
    auto orbs = FindAll();
    int excess = int(orbs.size()) - maxAttackDrops;
    std::erase_if(orbs, [](const Orb& one) { return !one.orb; });
    std::ranges::stable_sort(orbs, std::greater(),
                             [](const Orb& one) { return DistanceToClosestPlayer(one.coords); });
    for (const Orb& one : orbs)
        if (excess-- > 0) one.orb->Break();
}

void PowerOrbs::PhaseChanged(Phase from, Phase to) {
    if (from == Phase::PlayerResolution || to == Phase::PlayerPlanification) dropsThisPhase = 0;
    if (from == Phase::PlayerResolution && to != Phase::LevelEnd) RemoveExcess();
    if (to == Phase::LevelEnd) pendingAttackDrops.clear();
}

}  // namespace quib
